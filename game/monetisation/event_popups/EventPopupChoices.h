#pragma once

#include <map>
#include <string>

#include "engine/data/Fields.h"
#include "game/data/EventPopupData.h"

// How often a popup has shown itself on a day, and when last.
struct EventPopupShownData {
  std::string date;
  int showTimes = 0;
  FIELDS(EventPopupShownData, date, showTimes)
};

// What is remembered of the server's popups from run to run: how often they came, and which of them the
// player does not want to see.
class EventPopupChoices {
 public:
  static bool IsTooSoon(int eventId, int seconds);
  static bool IsReachLimitShowTimesInDay(int eventId, int limit);
  static void CountShown(int eventId);

  static void SaveSettings(EVENT_POPUP_SETTING setting, int eventId);
  static bool IsDontShowEventId(int eventId);
  static bool SameDayShown(int eventId);

  // The player has what it offers. Noted with the goods, as what tells the server of it may be lost.
  static bool IsTaken(int eventId);
  static void SetTaken(int eventId);
  // Single packs of a popup that has several.
  static bool IsBuyPackItem(int eventId, int packId);
  static void SetKeyBuyPackItem(int eventId, int packId);
};
