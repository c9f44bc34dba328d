#pragma once

#include "engine/time/DateTime.h"

// The calendar of login gifts: seven days in a row, then the seventh again each day. Who misses a day begins
// anew.
class DailyBonusManager {
 public:
  static constexpr int TOTAL_DAY_REWARD = 7;

  // The day to claim, -1 when there is nothing to claim today. Also tells whether no day was missed.
  static int GetDayRewards(bool& claimInARow);
  static int GetDayRewards();
  static int GetLastDay();              // the day claimed last, 0 if none
  static DateTime GetTimeDailyBonus();  // the end of the day of the last claim
  static void SaveDailyBonusState();    // the gift that is due has been claimed

  // Reminders for the next mornings, while the game is in the background.
  static void CheckPushNotification();
};
