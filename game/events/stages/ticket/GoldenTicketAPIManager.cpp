/*
 * Ties the saved progress of the golden ticket to the event that the server announces. The static
 * functions pass their questions to one TicketKeeper, whose hooks wipe the progress when a run
 * begins or ends and use a ticket that was paid for before.
 */
#include "game/events/stages/ticket/GoldenTicketAPIManager.h"

#include "engine/data/Log.h"
#include "game/data/DataCommon.h"
#include "game/data/DataGoldenTicket.h"
#include "game/data/DataManager.h"
#include "game/data/OfPlayer.h"
#include "game/data/tables/TableGoldenTicket.h"
#include "game/events/EventKeeper.h"
#include "game/events/LiveEvents.h"
#include "game/events/stages/ticket/GoldenTicketManager.h"
#include "game/map/MapButton.h"

namespace GoldenTicket {

// Progress belongs to one event. What was reached in it and not taken is handed over before it goes.
class TicketKeeper : public EventKeeper {
  std::string Type() const override { return GoldenTicketManager::TableConfigs->EVENT_TYPE; }
  int SavedRun() const override { return DataManager::Get().common.GoldenTicketEventId(); }
  void BeginRun(int id) override {
    // The order counts: the reset clears the whole golden ticket data, so a ticket used before it
    // would be lost with the old progress.
    APIManager::ResetData();
    DataManager::Get().common.SetGoldenTicketEventId(id);
    GoldenTicketManager::UseOwedTicket();
  }
  void ContinueRun() override { GoldenTicketManager::UseOwedTicket(); }
  void EndRun() override { APIManager::ResetData(); }
  void OnAccepted() override { MapButton::RefreshAll(); }
};

EventKeeper& APIManager::Keeper() {
  static TicketKeeper keeper;
  return keeper;
}

void APIManager::GetEventData() { Keeper().Fetch(); }
int APIManager::GetEventTimeLeft() { return Keeper().SecondsToPlay(); }
int APIManager::GetTimeShowEvent() { return Keeper().SecondsToShow(); }
bool APIManager::HasGetEventData() { return Keeper().HasFetched(); }
void APIManager::ClearAllData() { Keeper().Forget(); }
OF_PLAYER(APIManager::ClearAllData);
LIVE_EVENT(APIManager::GetEventData);
int APIManager::EventId() { return Keeper().Current() ? Keeper().Current()->id : -1; }

void APIManager::ResetData() {
  Log::Info("ResetData GOLDEN TICKET");
  // Has to come before the clearing, since it reads the points, the claim lists and the bought
  // ticket. An unused ticket is moved to the common data, which is not cleared here.
  GoldenTicketManager::HandOverGifts();
  DataGoldenTicket& saved = DataManager::Get().goldenTicket;
  saved.ClearIntValues();
  saved.ClearStringValues();
  saved.ClearObjectValues();
}

}  // namespace GoldenTicket
