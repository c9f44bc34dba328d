/*
 * Changes the mini-game balances and boosters of the item that DataManager owns, and tells the
 * rest of the game. Each change computes the new amount, stores it, raises an event if wanted and
 * sends a report with the amounts before and after. Currencies share ChangeBalance, while boosters
 * go through a table that links a type to its accessors.
 */
#include "game/data/DataMiniGame.h"

#include "engine/canvas/Button.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/BalanceReport.h"
#include "game/data/DataManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableMiniGame.h"

static DataMiniGame& Saved() { return DataManager::Get().minigame; }

// The default comes from a table at run time, so a player with no saved count follows the table's
// current maximum.
int DataMiniGame::Ticket() { return GetInt("ticket", TableGlobal::Get().ticketMiniGameMax); }

int DataMiniGame::GetNumRuby() { return Saved().Ruby(); }
int DataMiniGame::GetNumStone() { return Saved().Stone(); }
int DataMiniGame::GetTicket() { return Saved().Ticket(); }

// --- rubies, stones and tickets

template <class Event>
static void ChangeBalance(const char* report, const char* key, int num, int before, int after,
                          bool raiseEvent, const AnalyticData& data) {
  // Stored before the event, so that listeners who read the balance find the new one. The old
  // amount was passed in by value and survives for the report, which is sent even when the event
  // is held back.
  Saved().SetInt(key, after);
  Tell(Event{}, raiseEvent);
  BalanceReport{num, before, after}.Send(report, data, {BalanceReport::Step()});
}
static void ChangeRuby(int num, int after, bool raiseEvent, const AnalyticData& data) {
  // The old balance is read here, as an argument, before ChangeBalance overwrites it.
  ChangeBalance<RubyChangeEvent>("RubyChange", "ruby", num, Saved().Ruby(), after, raiseEvent, data);
}
static void ChangeStone(int num, int after, bool raiseEvent, const AnalyticData& data) {
  ChangeBalance<StoneChangeEvent>("StoneChange", "stone", num, Saved().Stone(), after, raiseEvent, data);
}
static void ChangeTicket(int num, int after, bool raiseEvent, const AnalyticData& data) {
  ChangeBalance<TicketMiniGameChangeEvent>("TicketMiniGameChange", "ticket", num, Saved().Ticket(), after,
                                           raiseEvent, data);
}

void DataMiniGame::AddRuby(int num, bool raiseEvent, AnalyticData analyticDatas, CURRENCY_CHANGE_TYPE) {
  ChangeRuby(num, Sum(GetNumRuby(), num), raiseEvent, analyticDatas);
}
void DataMiniGame::AddStone(int num, bool raiseEvent, AnalyticData analyticDatas, CURRENCY_CHANGE_TYPE) {
  ChangeStone(num, Sum(GetNumStone(), num), raiseEvent, analyticDatas);
}
void DataMiniGame::AddTicket(int num, bool raiseEvent, AnalyticData analyticDatas, CURRENCY_CHANGE_TYPE) {
  ChangeTicket(num, Sum(GetTicket(), num), raiseEvent, analyticDatas);
}
void DataMiniGame::CostRuby(int num, AnalyticData analyticDatas) {
  // Spending calls this first, which adding does not, and its event cannot be held back.
  Button::RestAfterTap();
  ChangeRuby(num, Difference(GetNumRuby(), num), true, analyticDatas);
}
void DataMiniGame::CostStone(int num, AnalyticData analyticDatas) {
  Button::RestAfterTap();
  ChangeStone(num, Difference(GetNumStone(), num), true, analyticDatas);
}
void DataMiniGame::CostTicket(int num, AnalyticData analyticDatas) {
  Button::RestAfterTap();
  ChangeTicket(num, Difference(GetTicket(), num), true, analyticDatas);
}

// --- boosters

struct Booster {
  BoostType type;
  int (DataMiniGame::*count)();
  void (DataMiniGame::*setCount)(int);
};
// Reading and changing both search this table, so a new mini-game booster needs a row here and
// nothing else in these functions.
static constexpr Booster kBoosters[] = {
    {BoostType::MiniGameReset, &DataMiniGame::MiniGameReset, &DataMiniGame::SetMiniGameReset},
    {BoostType::MiniGameUndo, &DataMiniGame::MiniGameUndo, &DataMiniGame::SetMiniGameUndo},
    {BoostType::MiniGameAddTube, &DataMiniGame::MiniGameAddTube, &DataMiniGame::SetMiniGameAddTube},
    {BoostType::MiniGameHint, &DataMiniGame::MiniGameHint, &DataMiniGame::SetMiniGameHint},
};

int DataMiniGame::GetMiniGameBoosterQuantity(BoostType type) {
  for (const Booster& one : kBoosters)
    if (one.type == type) return (Saved().*one.count)();
  return 0;
}
static BalanceReport ChangeBooster(BoostType type, int num, int after) {
  // Has to be read before the setter runs.
  int before = DataMiniGame::GetMiniGameBoosterQuantity(type);
  for (const Booster& one : kBoosters)
    if (one.type == type) (Saved().*one.setCount)(after);
  // The count is read again instead of reporting `after`. Adding 2 to 3 hints gives {2, 3, 5}, but
  // a type without a row stores nothing and gives {2, 0, 0}.
  return {num, before, DataMiniGame::GetMiniGameBoosterQuantity(type)};
}

void DataMiniGame::AddMiniGameBooster(BoostType type, int num, bool raiseEvent, AnalyticData analyticDatas,
                                      CURRENCY_CHANGE_TYPE changeType) {
  BalanceReport report = ChangeBooster(type, num, Sum(GetMiniGameBoosterQuantity(type), num));
  Tell(BoostChangeEvent{}, raiseEvent);
  // Every change type other than EARN is reported as a purchase.
  report.Send(changeType == CURRENCY_CHANGE_TYPE::EARN ? "BoostEarn" : "BoostPurchase", analyticDatas,
              {BalanceReport::Step(), {"boost_type", ToString(type)}});
}
void DataMiniGame::MinusBooster(BoostType type, int num, AnalyticData analyticDatas, bool fireEvent) {
  BalanceReport report = ChangeBooster(type, num, Difference(GetMiniGameBoosterQuantity(type), num));
  Tell(BoostChangeEvent{}, fireEvent);
  // The name is asked for at the moment of spending, and is "none" until a mini-game puts its own
  // function in nameOfPlayed.
  report.Send("BoostSpentMiniGame", analyticDatas,
              {BalanceReport::Step(), {"boost_type", ToString(type)}, {"game_current_play", nameOfPlayed()}});
}
