/*
 * Decides what a finished tour level changes and which popup follows. NoteRun stores the saved run
 * id before play; at the end IsOfThisRun compares it with the id saved by then, and progress moves
 * on if they agree.
 */
#include "game/events/stages/tours/TourLevel.h"

#include "game/data/DataHeartEvent.h"
#include "game/data/DataManager.h"
#include "game/events/stages/tours/EventTulipAPIManager.h"
#include "game/events/stages/tours/EventTulipResults.h"
#include "game/events/stages/tours/EventWTManagers.h"
#include "game/events/stages/tours/EventWTResults.h"
#include "game/events/stages/tours/TourKeeper.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/ui/popups/Popups.h"

using GamePlay::GamePlayManager;
using GamePlay::LevelModeType;

bool TourLevel::IsInGame() { return GamePlayManager::Instance() && GamePlayManager::Instance()->IsInGame(); }

// Expects one of the two tour modes: here whatever is not Tulip reads the world tour, while OnWin
// takes whatever is not WorldTour for the tulip event.
static int SavedRun(LevelModeType mode) {
  DataManager& data = DataManager::Get();
  return mode == LevelModeType::Tulip ? data.tulip.GetInt(TourKeeper::kRun)
                                      : data.worldTour.GetInt(TourKeeper::kRun);
}

static int runOfLevel = 0;
void TourLevel::NoteRun(LevelModeType mode) { runOfLevel = SavedRun(mode); }
// If run 7 was noted and run 8 is saved by the end, the win still gets its popup but no step up.
bool TourLevel::IsOfThisRun() { return runOfLevel == SavedRun(GamePlayManager::currentMode); }

void TourLevel::OnWin() {
  bool counts = IsOfThisRun();
  if (GamePlayManager::currentMode == LevelModeType::WorldTour) {
    if (counts) EventWT::EventManagers::LevelUp();
    return Popups::Open<EventWT::UIWorldTourWin>();
  }
  if (counts) EventTulip::APIManager::LevelUp();
  Popups::Open<EventTulip::UIGameWinTulip>();
}

void TourLevel::OnLose() {
  if (GamePlayManager::currentMode == LevelModeType::WorldTour)
    return Popups::Open<EventWT::UIWorldTourLose>();
  // A kept level is noted as a loss and the player is asked; otherwise the level is reset before
  // the lose popup opens. The world tour changes no progress on a loss here.
  if (IsOfThisRun() && EventTulip::APIManager::CanKeepLevel()) {
    EventTulip::APIManager::NoteLoss();
    return Popups::Open<EventTulip::UIConfirmTulip>();
  }
  EventTulip::APIManager::ResetLevel();
  Popups::Open<EventTulip::UIGameLoseTulip>();
}
