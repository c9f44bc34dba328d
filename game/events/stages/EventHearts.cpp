/*
 * Adds time with free hearts for the world tour and the tulip event. Each AddUnlimit passes its
 * own saved data and table limit to ExtendUnlimited, and fires its event only after the new end is
 * stored, so listeners read the new time.
 */
#include <algorithm>

#include "engine/time/DateTime.h"
#include "game/core/EventManager.h"
#include "game/core/events/RaceEvents.h"
#include "game/data/DataHeartEvent.h"
#include "game/data/DataManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "game/events/stages/EventTulipHeartEventManager.h"
#include "game/events/stages/EventWTHeartEventManager.h"

// Hearts are free until the saved time. More of it is added to what is left, up to a limit.
static void ExtendUnlimited(ObjectDictItem& event, int seconds, int longest) {
  constexpr const char* kEnd = "time_unlimit";
  DateTime now = DateTime::Now();
  // A missing or unreadable time counts as now, which leaves 0 seconds.
  int left = DateTime::Parse(event.GetString(kEnd)).value_or(now).SecondsSince(now);
  // With 600 seconds left, 900 more and a limit of 1200, the new end is 1200 seconds from now.
  if (left > 0) seconds = std::min(Sum(left, seconds), longest);
  event.SetString(kEnd, now.AddSeconds(seconds).ToString());
}

void EventWT::HeartEventManager::AddUnlimit(int seconds) {
  ExtendUnlimited(DataManager::Get().worldTour, seconds,
                  TableManager::Instance().tableGlobal->heartUnlimitMax);
  EventManager::Fire(UnLimitHeartWTEvent{});
}

void EventTulip::HeartEventManager::AddUnlimit(int seconds) {
  ExtendUnlimited(DataManager::Get().tulip, seconds,
                  TableManager::Instance().tableGlobal->heartUnlimitMaxTulip);
  EventManager::Fire(UnLimitHeartTulipEvent{});
}
