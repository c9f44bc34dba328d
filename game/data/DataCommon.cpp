/*
 * Holds the setters of DataCommon that look at the saved value first: the first opening is written
 * once, the claimed days grow by one number.
 */
#include "game/data/DataCommon.h"

#include "engine/device/Device.h"
#include "engine/time/DateTime.h"
#include "game/data/SavedText.h"

void DataCommon::SetFirstTimeOpen() {
  if (!GetFirstTimeOpen().empty()) return;
  SetString("first_open_time", DateTime::Now().ToString());
  SetString("first_open_version", Device::Info().appVersion);
}

void DataCommon::SetClaimedDayListHappiness(int dayId) {
  SetString(LIST_DAY_CLAIMED_DAILY_HAPPINESS, AppendNumber(GetClaimedDayListHappiness(), dayId));
}
