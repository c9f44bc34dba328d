/*
 * Ends a level of the tour with one of two popups. The win names the stop that was reached and
 * leads back to the map. The loss shows the reason and the progress, takes a heart, and lets the
 * player try again or leave. Both read what EventManagers and GamePlayManager hold by then, so the
 * result must be recorded before they open.
 */
#include "game/events/stages/tours/EventWTResults.h"

#include <algorithm>

#include "game/core/text/I18nExtension.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/stages/tours/EventHearts.h"
#include "game/events/stages/tours/EventWTManagers.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/ResourceManager.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/ui/resources/AudioManager.h"

namespace EventWT {

COMPONENT(UIWorldTourWin);
COMPONENT(UIWorldTourLose);

using GamePlay::GamePlayManager;

void UIWorldTourWin::InitEvents() {
  btnContinue->AddListener({this, &UIWorldTourWin::OnClickBtnContinue});
  // The current level is the rung to play next, so at level 4 three stops are won.
  int won = EventManagers::GetCurrentLevel() - 1;
  // The tour may have ended while its level was played.
  I18nExtension::SetTextI18n(txtLevel.Get(), won > 0 ? "WorldTour/stop" : "WorldTour/over",
                             {{"NUM", std::to_string(won)}});
  AudioManager::Instance().PlayAudio(AudioConstant::Game_Win);
  mainChar->Enter();
}
void UIWorldTourWin::OnClickBtnContinue() {
  // Switched off at the first tap, so that a second one cannot leave again.
  btnContinue->SetInteractable(false);
  GamePlayManager::ResetPreviousState();  // the map goes on with the tour, not with the restaurant's next
                                          // level
  OnHideAnimation();
  LevelResult::BackToMap();
}

void UIWorldTourLose::InitEvents() {
  AchievementManager::GameLoseEvent();
  ChapterManager::GameLoseEvent();
  btnPlay->AddListener({this, &UIWorldTourLose::OnClickBtnPlay});
  upgradeBtn->SetActionOnClick([] { GameAnalytics::TrackEventGamePlayOld("LoseWorldTourUpgradeClick"); });
  mainChar->Enter();
}

void UIWorldTourLose::OnShow() {
  UIPopup::OnShow();
  const LevelData& level = GamePlayManager::Instance()->currentLevelData;
  // The number of the state picks the text: a state of value 3 gives "lose_by_3".
  txtReason->SetTerm("lose_by_" + std::to_string(static_cast<int>(GamePlayManager::previousState)));
  using Level = GamePlay::APIManager;
  const auto& count = GamePlayManager::dataCount;
  bool isFood = Level::IsLevelFood(level);
  iconGoal->SetSprite(isFood ? GamePlay::ResourceManager::Instance().GetSpriteCommon("icon_dish")
                             : UiTopbarGameplay::GoalPicture(level));
  int goal = isFood ? level.food_1_num + level.food_2_num : Level::GetLevelGoal(level);
  // Each dish is capped at its own goal, so a surplus of one cannot make up for the other. Goals
  // of 5 and 3 with 7 and 1 served give 5 + 1, or 6 of 8.
  int reached = isFood ? std::min(count.food_1, level.food_1_num) + std::min(count.food_2, level.food_2_num)
                       : Level::GetGameScore(level, count);
  txtGoal->SetText(LevelResult::Progress(reached, goal));
  GamePlayManager::boostData.Reset();
  lostHeart->SetActive(kHearts.Minus());
}

void UIWorldTourLose::OnClickBtnPlay() {
  // Without a heart to play with, the offer comes up and this popup stays open behind it.
  if (!HeartEventManager::CanPlay()) return kHearts.Offer();
  GameAnalytics::TrackEventGamePlayOld("RetryGameLoseWorldTour");
  LevelResult::Again(GamePlayManager::currentLevel);
}
void UIWorldTourLose::OnClickBtnClose() {
  OnHideAnimation();
  LevelResult::BackToMap();
  GameAnalytics::TrackEventGamePlayOld("LoseWorldTourClose");
}

}  // namespace EventWT
