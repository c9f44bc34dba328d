#pragma once

#include "engine/data/OrderedMap.h"
#include "game/gameplay/HardLevelConfig.h"

using FoodOrder = std::vector<std::string>;
using FoodUnits = OrderedMap<std::string, int>;

// What a level's customers will order, decided before it starts: how many of each dish, and how many orders
// of one, two and three dishes. All maps keep their order, on which the draws depend.
struct OrderPlan {
  OrderedMap<int, int> sizes;  // dishes in an order -> number of such orders
  FoodUnits units;             // dish -> how often it is ordered

  static OrderPlan Make(const LevelData& level, const HardLevelConfig& hard, const FoodUnits& prices,
                        bool isEndless);
  // Draws the orders. There is at least one if any dish has a price.
  std::vector<FoodOrder> Draw(const FoodUnits& prices) const;

 private:
  static OrderPlan ForCoins(const LevelData& level, const HardLevelConfig& hard, const FoodUnits& prices);
  static OrderPlan ForFoods(const LevelData& level, const FoodUnits& prices);
  static OrderPlan ForDishes(const LevelData& level, const FoodUnits& prices);
};
