#pragma once

#include "game/gameplay/LevelData.h"

// One row of a restaurant's difficulty table.
struct HardLevelConfig {
  LevelType mode = LevelType::gold;
  int hard_level = 1;
  float time_init_cus = 5;             // seconds between two customers
  float time_patience = 10;            // seconds of a full patience bar
  float speed_cus = 2;                 // world units a second
  float O1 = 33, O2 = 33, O3 = 34;     // percent of the food that goes into orders of one, two and three
  float percent_fill_serve_done = 30;  // patience given back by each dish
  float time_burn = 15;                // seconds until a finished item burns
  FIELDS(HardLevelConfig, mode, hard_level, time_init_cus, time_patience, speed_cus, O1, O2, O3,
         percent_fill_serve_done, time_burn)
};
