#pragma once

namespace GamePlay {

// What has happened in the level being played.
struct LevelDataCount {
  int num_cus = 0;  // customers done with, on customer levels
  int gold = 0;     // all coins, tips and combos among them
  int gold_combo = 0, gold_tip = 0;
  int smile = 0, dish = 0;
  int no_trash = 0, no_burn = 0, no_cus_leave = 0;  // how often the forbidden things happened
  int food_1 = 0, food_2 = 0;
  int combo_x3 = 0, combo_x4 = 0, combo_x5 = 0;
  int cusServed = 0, dishAddTopping = 0;

  LevelDataCount Clone() const { return *this; }
};

}  // namespace GamePlay
