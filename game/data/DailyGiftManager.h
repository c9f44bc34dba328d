#pragma once

#include "engine/object/Singleton.h"
#include "engine/time/DateTime.h"

// The gift of each day, seven days in a row. Who misses a day begins again.
class DailyGiftManager : public Singleton<DailyGiftManager> {
 public:
  bool IsUnlock() const { return true; }
  int GetDayRewards();  // the day that is due, 1 to 7; -1 if today's gift was already given
  DateTime GetTimeDailyBonus();
  void SaveDailyBonusState();  // the gift that is due has been given
  int GetLastIdxClaim();
};
