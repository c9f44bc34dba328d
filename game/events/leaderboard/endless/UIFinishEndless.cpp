/*
 * Ends a run: works out its score, hands it to the boards and shows it on one of two panels,
 * depending on whether it beats the best so far. The score is sent when the popup starts, not on
 * Continue, so leaving the popup in another way does not lose it.
 */
#include "game/events/leaderboard/endless/UIFinishEndless.h"

#include "game/events/leaderboard/endless/EventEndlessAPIManager.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/tester/CheatManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/resources/CommonResources.h"

using GamePlay::GamePlayManager;

namespace EventEndless {

COMPONENT(EventEndless::UIFinishEndless);

void UIFinishEndless::InitEvents() { btnContinue->AddListener({this, &UIFinishEndless::OnClickBtnContinue}); }

static int ScoreOfRun() {
  const LevelData& stage = Present(GamePlayManager::Instance()).currentLevelData;
  return GamePlay::APIManager::GetGameScore(stage, GamePlayManager::dataCount);
}

void UIFinishEndless::OnStart() {
  UIPopup::OnStart();
  // A copy, because OnGameWin clears the run's event and the icons below still need it.
  const auto event = APIManager::GetRunEvent();
  const MeData* me = event ? APIManager::GetMeData(event->id) : nullptr;
  // The old best is read before the score is handed on, so the run is not compared with itself.
  int score = ScoreOfRun(), best = me ? me->best_score : 0;
  APIManager::OnGameWin(score);
  if (score == 0) txtTitle->SetTerm("lose_title_start");  // there is nothing to praise
  // A tie is no high score: with a best of 120, 120 shows the normal panel and 121 the other. A
  // run of 0 without a record stays normal as well.
  bool isHighScore = score > best;
  panelNormal->SetActive(!isHighScore);
  panelHighScore->SetActive(isHighScore);
  for (const Ref<Image>& icon : {iconScore, iconHighScore})
    icon->SetSprite(CommonResources::GetSpriteCommonAtlas(APIManager::GetIconEvent(event.get())));
  txtBest->SetText(std::to_string(best));
  UIUtils::OnPlayCountAnimation(0, score, 1, isHighScore ? txtHighScore.Get() : txtScore.Get());
  if (isHighScore) AudioManager::Instance().PlayAudio(AudioConstant::Game_Win);
}

void UIFinishEndless::OnClickBtnContinue() {
  UIPopup::OnClickBtnClose();
  LevelResult::BackToMap();
  CheatManager::Instance().ResetEndlessText();
}

}  // namespace EventEndless
