/*
 * Ties the player's saved progress to one run of the event. OceanKeeper tells the shared
 * EventKeeper how this event is named and stored and what to do when a run begins or goes on, and
 * APIManager passes the questions of the rest of the game to the single keeper. A new run settles
 * the old one, wipes the progress and then sets up the board, in that order.
 */
#include "game/events/stages/ocean/OceanAPIManager.h"

#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/DataOcean.h"
#include "game/data/OfPlayer.h"
#include "game/data/tables/TableOcean.h"
#include "game/events/EventKeeper.h"
#include "game/events/LiveEvents.h"
#include "game/events/stages/ocean/GameBoardManager.h"
#include "game/events/stages/ocean/OceanController.h"
#include "game/events/stages/ocean/OceanManager.h"
#include "game/map/MapButton.h"

namespace EventOcean::API {

// Kept among the progress itself, so ResetData clears it too; 0 is read as being between runs.
static constexpr const char* kRun = "event_id";

class OceanKeeper : public EventKeeper {
  std::string Type() const override { return OceanManager::TableConfigs->EVENT_TYPE; }
  int SavedRun() const override { return DataManager::Get().ocean.GetInt(kRun); }
  void BeginRun(int id) override {
    // What was left of this one is paid: it stays over.
    if (id == DataManager::Get().common.OceanEventShowConvertGem()) return;
    if (auto* popup = OceanController::Instance()) popup->ClosePopup();  // it shows the old run
    DataManager::Get().common.SetOceanEventPlaying(id);
    DataOcean& progress = DataManager::Get().ocean;
    // What came between two runs, such as a gift in the mail, is for this one.
    bool isBetween = progress.GetInt(kRun) == 0;
    // Must come before ResetData, which wipes the leftovers that are to be handed over.
    if (!isBetween) OceanManager::HandOverLeftovers();
    // Read before the reset and written back after it. With 30 shells gained between runs the new
    // one starts with 30; after an old run it starts without them.
    int shells = isBetween ? progress.Seashell() : 0, cards = isBetween ? progress.FishCard() : 0;
    APIManager::ResetData();
    progress.SetInt(kRun, id);
    if (shells > 0) progress.SetSeashell(shells);
    if (cards > 0) progress.SetFishCard(cards);
    // Drawn after the reset, or the new orders would be wiped with the old progress.
    GameTab::GameBoardManager::SetInitialGridBoard();
  }
  // Orders that still fit the table are kept; only stages without a fitting one are drawn.
  void ContinueRun() override { GameTab::GameBoardManager::SetInitialGridBoard(); }
  void OnAccepted() override { MapButton::RefreshAll(); }
};
static OceanKeeper keeper;

void APIManager::GetEventData() { keeper.Fetch(); }
void APIManager::ClearAllData() { keeper.Forget(); }
OF_PLAYER(APIManager::ClearAllData);
LIVE_EVENT(APIManager::GetEventData);

void APIManager::ResetData() {
  // Comes first because it reads the pearls and claim flags that are cleared below; later, an
  // earned stage could no longer be paid.
  GameTab::GameBoardManager::CompleteStages();
  DataOcean& progress = DataManager::Get().ocean;
  progress.ClearKeys();
  progress.ClearIntValues();
  progress.ClearStringValues();
  progress.ClearObjectValues();
}

const EventModel* APIManager::GetCurrentEvent() { return keeper.Current(); }
bool APIManager::HasGetEventData() { return keeper.HasFetched(); }
int APIManager::GetEventTimeLeft() { return keeper.SecondsToPlay(); }
int APIManager::GetTimeShowEvent() { return keeper.SecondsToShow(); }

}  // namespace EventOcean::API
