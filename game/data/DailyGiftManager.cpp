/*
 * Derives the due gift from two saved values: the last day given, and the tomorrow of the day on
 * which it was given. Ask GetDayRewards before SaveDailyBonusState, since right after saving the
 * answer is -1 until the next day.
 */
#include "game/data/DailyGiftManager.h"

#include "game/core/DateTimeUtils.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"

static DataCommon& Saved() { return DataManager::Get().common; }

static constexpr int kDays = 7;
static constexpr int64_t kDayMillis = 86'400'000;

DateTime DailyGiftManager::GetTimeDailyBonus() {
  return DateTime::Parse(Saved().GetString("db_next_time")).value_or(DateTime());
}
int DailyGiftManager::GetDayRewards() {
  int last = Saved().GetInt("db_last_idx", 0);
  int64_t since = DateTimeUtils::GetTomorrowTimeStamp() - GetTimeDailyBonus();
  if (since < kDayMillis) return -1;  // given today, or the clock went back
  if (since >= 2 * kDayMillis) return 1;
  // One day has passed since the last gift: after day 3 comes 4, after day 7 comes 1.
  return last < kDays ? last + 1 : 1;
}
void DailyGiftManager::SaveDailyBonusState() {
  int day = GetDayRewards();
  if (day == -1) return;
  Saved().SetInt("db_last_idx", day);
  Saved().SetString("db_next_time", DateTimeUtils::GetTomorrowTimeStamp().ToString());
}
int DailyGiftManager::GetLastIdxClaim() { return Saved().GetInt("db_last_idx", -1); }
