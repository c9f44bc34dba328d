/*
 * Words the question by what leaving would cost and carries out the answer. A yes may first be
 * held up by the missed-event warning; after that it tracks the quit, settles the loss as the
 * current mode demands and loads the map. A no reopens the pause popup without resuming the level.
 */
#include "game/level_screens/pause/UILoseHeart.h"

#include "engine/data/Log.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/HeartManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableStageEvents.h"
#include "game/events/stages/ticket/GoldenTicketManager.h"
#include "game/events/stages/tours/EventHearts.h"
#include "game/events/stages/tours/EventTulipAPIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/chapters/ChapterManager.h"
#include "game/level_screens/pause/UIEventMissOut.h"
#include "game/level_screens/pause/UIGamePause.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/level_screens/start/LevelCharge.h"
#include "game/ui/popups/Popups.h"

COMPONENT(UILoseHeart);

using GamePlay::GamePlayManager;
using GamePlay::LevelModeType;

// A life, or one of the event's own.
static bool CostsLife() {
  // Unlimited hearts make leaving free in each of the three modes listed; endless falls to the
  // default.
  switch (GamePlayManager::currentMode) {
    case LevelModeType::Normal:
      return !HeartManager::IsUnLimit();
    case LevelModeType::WorldTour:
      return !EventWT::HeartEventManager::IsUnLimit();
    case LevelModeType::Tulip:
      return !EventTulip::HeartEventManager::IsUnLimit();
    default:
      return false;
  }
}

void UILoseHeart::OnStart() {
  UIPopup::OnStart();
  btnYes->AddListener({this, &UILoseHeart::OnClickBtnYes});
  btnNo->AddListener({this, &UILoseHeart::OnClickBtnNo});
  bool costsLife = CostsLife();
  heartNormal->SetActive(costsLife);
  if (!costsLife) txtMsg->node().SetAnchoredPosition({0, 50});  // in place of the heart
  // Appended to the text key, so each message needs a second version: with boosters but no life at
  // stake, the normal key becomes LoseHeart/text_no_life_boosters.
  std::string boosters = LevelCharge::HasChosenBoosters() ? "_boosters" : "";
  if (GamePlayManager::currentMode == LevelModeType::Tulip) {
    // The stage may be null, in which case the message names level 1.
    const EventTulip::StageData* stage = EventTulip::APIManager::GetCurrentStageData();
    I18nExtension::SetTextI18n(txtMsg.Get(),
                               (costsLife ? "TulipEvent/lose_heart" : "TulipEvent/lose_no_heart") + boosters,
                               {{"LEVEL", std::to_string(stage ? stage->level_from : 1)}});
  } else {
    I18nExtension::SetTextI18n(txtMsg.Get(),
                               (costsLife ? "LoseHeart/text" : "LoseHeart/text_no_life") + boosters);
  }
}

void UILoseHeart::TrackQuit() {
  const char* event = nullptr;
  switch (GamePlayManager::currentMode) {
    case LevelModeType::Normal:
      event = "BackMap";
      break;
    case LevelModeType::WorldTour:
      event = "BackMapWorldTour";
      break;
    case LevelModeType::Endless:
      event = "BackMapEndless";
      break;
    case LevelModeType::Tulip:
      return;
  }
  // A failure in tracking is logged and goes no further, so the player can still leave.
  try {
    GameAnalytics::TrackEventGamePlayOld(event, LevelResult::Describe());
  } catch (const std::exception& error) {
    Log::Error(std::string("track event lose heart fail ") + error.what());
  }
}

void UILoseHeart::OnClickBtnYes() {
  // While the warning comes up nothing is charged and both buttons stay active, so the next tap on
  // yes runs through here again.
  if (UIEventMissOut::Instance() && UIEventMissOut::Instance()->CheckShowBubble()) return;
  btnYes->SetInteractable(false);  // one heart, however often it is tapped
  btnNo->SetInteractable(false);
  // Tracked before the level is reset or the map loaded, while its goals and counts are still
  // there to describe.
  TrackQuit();
  // The tulip branch ends here: the heart, achievement and chapter steps below are for the other
  // modes.
  if (GamePlayManager::currentMode == LevelModeType::Tulip) {
    EventTulip::APIManager::ResetLevel();
    LevelResult::BackToMap();
    return OnHideAnimation();
  }
  if (GamePlayManager::currentMode == LevelModeType::Normal) {
    HeartManager::Minus();
    GoldenTicket::GoldenTicketManager::CheckCountLoss();
  } else if (GamePlayManager::currentMode == LevelModeType::WorldTour) {
    EventWT::HeartEventManager::Minus();
  }
  // The consolation is only reported to the achievements; unlike UIGameLose, this method does not
  // add the coins through CurrencyManager.
  AchievementManager::OnFinishGameEvent(LevelResult::CountConsolation(
      GamePlayManager::Instance()->currentLevelData, GamePlayManager::dataCount));
  LevelResult::BackToMap();
  AchievementManager::GameLoseEvent();
  ChapterManager::GameLoseEvent();
  OnHideAnimation();
}

void UILoseHeart::OnClickBtnNo() {
  Popups::Open<UIGamePause>();
  OnHideAnimation();
  GameAnalytics::TrackEvent("LoseHeartBtnNo");
}
