#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"

enum class LevelType { gold, smile, dish, food_type };

struct FoodWeightData {
  std::string food;
  float weight = 0;
  FIELDS(FoodWeightData, food, weight)
};

// One level of a restaurant, as its level file gives it.
struct LevelData {
  int level = 0, num_cus = 0, time_limit = 0;
  int min_cus = 0;  // while fewer wait, the next one comes at once
  std::string mode_type;
  int gold = 0, smile = 0, dish = 0;  // the goals
  int food_1_num = 0, food_2_num = 0;
  std::vector<std::string> food_1_type, food_2_type;
  int card_deco = 0;
  int no_fired = 0, no_cus_leave = 0, no_trash = 0;  // 1: it must not happen
  LevelType mode = LevelType::gold;                  // with `hard_level`, the row of the difficulty table
  int hard_level = 1;
  int hide_cus = 0;      // 1: customers keep coming while the clock runs
  int show_ui_hard = 0;  // 1: shown as a hard level
  float delay_start_game = 0;
  int target_coin_goal = 0, min_dish = 0, min_food1 = 0, min_food2 = 0;  // what the orders are planned for
  std::vector<FoodWeightData> food_weight;
  FIELDS(LevelData, level, num_cus, min_cus, time_limit, mode_type, gold, smile, dish, food_1_num, food_2_num,
         food_1_type, food_2_type, card_deco, no_fired, no_cus_leave, no_trash, mode, hard_level, hide_cus,
         show_ui_hard, delay_start_game, target_coin_goal, min_dish, min_food1, min_food2, food_weight)

  LevelData Clone() const { return *this; }
};
