#include "game/events/stages/tours/TourLevel.h"

#include "game/core/EventManager.h"
#include "game/core/device/AudioManager.h"
#include "game/core/events/LevelEvents.h"
#include "game/core/start/GameManager.h"
#include "game/core/start/GameSceneManager.h"
#include "game/events/stages/tours/EventTulipAPIManager.h"
#include "game/events/stages/tours/EventTulipResults.h"
#include "game/events/stages/tours/EventWTManagers.h"
#include "game/events/stages/tours/EventWTResults.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/top_bar/TopBarManager.h"

using GamePlay::GamePlayManager;
using GamePlay::LevelModeType;

bool TourLevel::IsInGame() { return GamePlayManager::Instance() && GamePlayManager::Instance()->IsInGame(); }

// The event may have ended while the level was played, and the next one have begun: that starts at its
// beginning.
static bool IsNextOfTour() {
  const EventWT::LevelPlayData* next = EventWT::EventManagers::GetCurrentLevelPlay();
  return next && next->hotelId == GamePlayManager::currentRes && next->level == GamePlayManager::currentLevel;
}
static bool IsNextTulip() {
  return GamePlayManager::currentLevel == EventTulip::APIManager::GetCurrentLevel() + 1;
}

void TourLevel::OnWin() {
  if (GamePlayManager::currentMode == LevelModeType::WorldTour) {
    if (IsNextOfTour()) EventWT::EventManagers::LevelUp();
    return Popups::Open<EventWT::UIWorldTourWin>();
  }
  if (IsNextTulip()) EventTulip::APIManager::LevelUp();
  Popups::Open<EventTulip::UIGameWinTulip>();
}

void TourLevel::OnLose() {
  if (GamePlayManager::currentMode == LevelModeType::WorldTour)
    return Popups::Open<EventWT::UIWorldTourLose>();
  if (EventTulip::APIManager::IsShowNSC()) {
    EventTulip::APIManager::NoteLoss();
    return Popups::Open<EventTulip::UIConfirmTulip>();
  }
  EventTulip::APIManager::ResetLevel();
  Popups::Open<EventTulip::UIGameLoseTulip>();
}

void TourLevel::Again(int level) {
  PopupManager::Instance().CloseAllPopups();
  TopBarManager::Instance().UpdateTopBarConfig();
  GamePlayManager::currentLevel = level;
  GamePlayManager& game = *GamePlayManager::Instance();
  game.UnPause();
  game.RefreshLevel();
  game.SetUpLevel();
  game.StartLevel();
  AudioManager::Instance().PlayAudio(AudioConstant::Bg_Gameplay);
  EventManager::Fire(GamePauseContinueEvent{});
}

void TourLevel::LeaveTulip() {
  GameManager::Instance().needOpenNewestMap = true;
  GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP, true, {GamePlayManager::Instance(), [] {
                                                                   GamePlayManager& game =
                                                                       *GamePlayManager::Instance();
                                                                   game.UnPause();
                                                                   game.RefreshLevel();
                                                                   game.CleanEveryThing();
                                                                 }});
}
