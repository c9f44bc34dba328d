/*
 * Compares calendar dates, not hours passed: a stamp of 23:59 is a new day at 00:01. IsNewDay
 * leaves an existing stamp alone, so the caller renews it with Set.
 */
#include "game/data/DailyStamp.h"

#include "game/core/DateTimeUtils.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"

void DailyStamp::Set(std::string_view key) {
  DataManager::Get().common.SetString(key, DateTimeUtils::GetStringFormatExact(DateTime::Now()));
}

bool DailyStamp::IsNewDay(std::string_view key) {
  std::string saved = DataManager::Get().common.GetString(key);
  if (saved.empty()) {
    Set(key);
    return false;
  }
  DateTime stamp;
  DateTimeUtils::TryParseExact2(saved, stamp);
  return stamp.Date() != DateTime::Now().Date();
}
