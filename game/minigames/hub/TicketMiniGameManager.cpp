/*
 * Ties the general GrowsBack counter to the tickets of the mini-games and passes the calls on to
 * it. The count is kept in the player's mini-game data, while the maximum and the interval come
 * from the global table.
 */
#include "game/minigames/hub/TicketMiniGameManager.h"

#include "game/data/DataManager.h"
#include "game/data/DataMiniGame.h"
#include "game/data/GrowsBack.h"
#include "game/data/tables/TableGlobal.h"

// Functions instead of values, because this static object is built at program start; data and
// tables are looked up only when a call needs them.
const GrowsBack TicketMiniGameManager::kTickets{
    .saved = [] { return static_cast<DataItemBase*>(&DataManager::Get().minigame); },
    .count = [] { return DataManager::Get().minigame.Ticket(); },
    .setCount = [](int count) { DataManager::Get().minigame.SetTicket(count); },
    .most = [] { return TableGlobal::Get().ticketMiniGameMax; },
    .secondsEach = [] { return TableGlobal::Get().ticketMiniGameInterval; }};

void TicketMiniGameManager::Update() {
  // Until Init has been called, a tick leaves the tickets alone.
  if (isInit) kTickets.Update();
}

int TicketMiniGameManager::GetHeart() { return kTickets.count(); }
bool TicketMiniGameManager::IsFull() { return kTickets.IsFull(); }
bool TicketMiniGameManager::CanPlay() { return kTickets.CanPlay(); }
void TicketMiniGameManager::Minus() { kTickets.Take(); }
void TicketMiniGameManager::AddTicket(int num) { kTickets.Add(num); }
void TicketMiniGameManager::SetFullTicket() { kTickets.Fill(); }

DateTime TicketMiniGameManager::GetTimeRecover() { return kTickets.Start(); }
int TicketMiniGameManager::GetTimeRecoverTimeLeft() { return kTickets.SecondsLeft(); }
void TicketMiniGameManager::SetRecoverTime() { kTickets.BeginNow(); }
void TicketMiniGameManager::AddTimeRecover(int seconds) { kTickets.MoveStart(seconds); }
void TicketMiniGameManager::ResetRecoverTime() { kTickets.EndWait(); }
int TicketMiniGameManager::GetUnlimitTime() { return kTickets.UnlimitedSeconds(); }
