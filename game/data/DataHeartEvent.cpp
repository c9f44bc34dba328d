/*
 * Counts hearts for the world tour and the tulip event, and describes how each gets them back.
 * Both descriptions have the same shape: functions that reach the item through DataManager, and
 * limits read from TableGlobal when asked.
 */
#include "game/data/DataHeartEvent.h"

#include "game/core/EventManager.h"
#include "game/core/events/BalanceEvents.h"
#include "game/core/events/RaceEvents.h"
#include "game/data/DataManager.h"
#include "game/data/tables/TableGlobal.h"

// The first read saves the table's limit as the count, so a later change in the table does not
// alter hearts already saved.
int DataHeartEvent::Hearts() { return GetInt("heart", TableGlobal::Get().*most_); }
void DataHeartEvent::SetHearts(int value) {
  SetInt("heart", value);
  EventManager::Fire(HeartChangeEvent{});
}

// Both items have the same type, so the compiler cannot notice if one is used in the place of the
// other.
static DataWorldTour& Tour() { return DataManager::Get().worldTour; }
static DataTulip& Tulip() { return DataManager::Get().tulip; }

// Set up before main() runs, so the fields hold functions that look things up when called, not
// values taken here.
const GrowsBack kTourHearts{.saved = [] { return static_cast<DataItemBase*>(&Tour()); },
                            .count = [] { return Tour().Hearts(); },
                            .setCount = [](int count) { Tour().SetHearts(count); },
                            .most = [] { return TableGlobal::Get().heartMax; },
                            .secondsEach = [] { return TableGlobal::Get().heartInterval; },
                            .longestUnlimited = [] { return TableGlobal::Get().heartUnlimitMax; },
                            .tellUnlimited = [] { EventManager::Fire(EventWT::UnLimitHeartWTEvent{}); }};

const GrowsBack kTulipHearts{
    .saved = [] { return static_cast<DataItemBase*>(&Tulip()); },
    .count = [] { return Tulip().Hearts(); },
    .setCount = [](int count) { Tulip().SetHearts(count); },
    .most = [] { return TableGlobal::Get().heartMaxTulip; },
    .secondsEach = [] { return TableGlobal::Get().heartIntervalTulip; },
    .longestUnlimited = [] { return TableGlobal::Get().heartUnlimitMaxTulip; },
    .tellUnlimited = [] { EventManager::Fire(EventTulip::UnLimitHeartTulipEvent{}); }};
