/*
 * Rations happiness tasks by day with a count and a date held in DataCommon: the check puts the
 * count back to zero when the date is not today's, so it has to run before a new day's first task
 * is counted.
 */
#include "game/monetisation/adverts/HappinessManager.h"

#include "game/core/DateTimeUtils.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/tables/AdsConfig.h"
#include "game/data/tables/TableManager.h"

static void NoteCount(int count) {
  DataCommon& common = DataManager::Get().common;
  common.SetHappinessDailyDate(DateTimeUtils::GetStringFormatExact(DateTime::Now()));
  common.SetHappinessDailyCount(count);
}

bool HappinessManager::ChecCanShowHappiness() {
  DataCommon& common = DataManager::Get().common;
  int limit =
      TableManager::Instance().tableAds->adsConfig.GetConfigInterstitialByCountry().use_happiness_limit;
  if (limit <= 0) return false;
  DateTime counted;
  DateTimeUtils::TryParseExact2(common.HappinessDailyDate(), counted);
  if (counted.Date() != DateTime::Now().Date()) NoteCount(0);
  // With a limit of 3, counts of 0, 1 and 2 pass and 3 does not.
  return common.HappinessDailyCount() < limit;
}

void HappinessManager::CountShowHappiness() {
  NoteCount(DataManager::Get().common.HappinessDailyCount() + 1);
}
