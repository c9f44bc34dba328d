/*
 * Shows the shells, the pearls and the reward of one stage, and celebrates when its pearls are
 * complete. SetStage picks the stage and writes everything at once; afterwards events keep it
 * current, shells by a running count and pearls by a new text and another look at the stage. Both
 * ways end in CheckStage, which opens the reward panel, and the panel's button sends the rewards
 * off and closes it.
 */
#include "game/events/stages/ocean/ScoreBoard.h"

#include <utility>

#include "game/core/EventManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataManager.h"
#include "game/data/DataOcean.h"
#include "game/events/stages/ocean/GameBoardController.h"
#include "game/events/stages/ocean/GameBoardManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/top_bar/ShowsTopBar.h"

namespace EventOcean::GameTab {

COMPONENT_AS(ScoreBoard, OceanScoreBoard);

static DataOcean& Saved() { return DataManager::Get().ocean; }
static const GameTabStageConfig& Stage(int index) {
  // The index is checked: one out of range throws, and so does a negative one, which the cast
  // turns into a huge number.
  return GameBoardManager::gameStages.at(static_cast<size_t>(index));
}

void ScoreBoard::OnCreate() {
  btnContinue->AddListener({this, &ScoreBoard::OnClickBtnContinue});
  EventManager::Subscribe(this, &ScoreBoard::OnShells);
  EventManager::Subscribe(this, &ScoreBoard::OnPearl);
}

void ScoreBoard::SetStage(int stageIndex) {
  currentStageIndex_ = stageIndex;
  const GameTabStageConfig& stage = Stage(stageIndex);
  // A count that still runs would write over the number set below.
  counting_.Kill();
  shownShells_ = Saved().Seashell();
  numSeashell->SetText(std::to_string(shownShells_));
  I18nExtension::SetTextI18n(txtStage.Get(), "AmazingOcean/txt_stage",
                             {{"STAGE", std::to_string(stage.stageId)}});
  I18nExtension::SetTextI18n(txtPearlToFind.Get(), "AmazingOcean/txt_find_pearls",
                             {{"PEARL", std::to_string(stage.pearlRequired)}});
  stageRewards->SetUIData(stage.pearlReward, false);
  ShowPearls();
  // The game may have ended between the last pearl and its celebration.
  CheckStage();
  stageRewards->SetActiveIconDone(Saved().GetClaimStageStatusByIndex(stageIndex) == 1, false);
}

void ScoreBoard::ShowPearls() {
  txtPearlFound->SetText(std::to_string(Saved().GetPearlNum(currentStageIndex_)) + "/" +
                         std::to_string(Stage(currentStageIndex_).pearlRequired));
}

void ScoreBoard::OnShells(SeashellChangeEvent) {
  counting_.Kill();
  // Takes the old number as the start and keeps the new one: from 12 to 20 it counts up over 0.7
  // seconds. If another change comes midway, the next count starts at 20, not at the number then
  // seen.
  int before = std::exchange(shownShells_, Saved().Seashell());
  counting_ = UIUtils::OnPlayCountAnimation(before, shownShells_, 0.7f, numSeashell.Get());
}

void ScoreBoard::OnPearl(PearlChangeEvent) {
  ShowPearls();
  CheckStage();
}

void ScoreBoard::CheckStage() {
  // SetStage and each pearl come here, so it rests on CompleteStage alone that a stage is not
  // celebrated again.
  if (!GameBoardManager::CompleteStage(currentStageIndex_)) return;
  stageUnlockPanel->parent()->MoveToLast();  // above the popup's cross
  stageUnlockPanel->SetActive(true);
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Small_Gift);
  ShowsTopBar::On(*stageUnlockPanel, &TopBarManager::ShowTopBarOceanIap, false, false, false);
  stageUnlockRewards->SetUIData(Stage(currentStageIndex_).pearlReward, true);
}

void ScoreBoard::OnClickBtnContinue() {
  // Touches stay blocked until the last delay below has closed the panel, so the button can't be
  // pressed twice while the rewards fly.
  GameBoardController::Instance()->ShowPreventTouch();
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Gift);
  stageRewards->SetActiveIconDone(true, true);
  stageUnlockRewards->FlyToTopbar();
  // Both delays use real time, so they do not depend on the speed of the game's clock. The
  // balances are told after half a second, while the panel is still open.
  Tween::Delay(this, 0.5f, &Rewards::TellBalances).UseRealTime();
  Tween::Delay(this, 1.5f, [this] {
    stageUnlockRewards->ResetRewardUI();
    stageUnlockPanel->SetActive(false);
    GameBoardController::Instance()->HidePreventTouch();
  }).UseRealTime();
}

}  // namespace EventOcean::GameTab
