#include "game/data/DataCommon.h"

#include "game/data/SavedText.h"

void DataCommon::SetClaimedDayListHappiness(int dayId) {
  SetString(LIST_DAY_CLAIMED_DAILY_HAPPINESS, AppendNumber(GetClaimedDayListHappiness(), dayId));
}
