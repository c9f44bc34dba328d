#pragma once

#include "engine/data/Fields.h"

// How a mail of the server sets a restaurant's progress. -1 leaves a value as it is.
struct HotelEmailData {
  int id = 0;
  int level = -1, coin = -1, total_stars = -1, lvl_stage = -1, unlock_state = -1, key = -1;
  FIELDS(HotelEmailData, id, level, coin, total_stars, lvl_stage, unlock_state, key)
};
