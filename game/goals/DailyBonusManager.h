#pragma once

// The calendar of login gifts. None can be claimed yet.
class DailyBonusManager {
 public:
  static void CheckPushNotification() {}
  // The day to claim, -1 when there is nothing to claim today.
  static int GetDayRewards(bool& isStreak) {
    isStreak = false;
    return -1;
  }
};
