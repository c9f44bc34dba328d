#pragma once

#include <vector>

#include "game/data/GameRewardItem.h"

// Seashells, fish cards and the lives of a tour are part of one run's progress, and go with it. Those that
// are paid for while no run is known to be on wait for one.
class OwedGoods {
 public:
  // Saves those that have to wait, and returns the others.
  static std::vector<GameRewardItem> KeepBack(const std::vector<GameRewardItem>& paid);
  // Grants those whose event is on now.
  static void HandOver();
};
