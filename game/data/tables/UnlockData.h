#pragma once

#include "engine/data/Fields.h"

// The condition that opens a feature: a level of a restaurant, and optionally an earlier one that shows its
// button.
struct UnlockData {
  int level = 0;
  int region = 0;
  int restId = 0;
  int level_btn = -1;
  int hotel_btn = -1;
  int region_btn = -1;

  UnlockData() = default;
  UnlockData(int region, int restId, int level) : level(level), region(region), restId(restId) {}
  FIELDS(UnlockData, level, region, restId, level_btn, hotel_btn, region_btn)
};
