/*
 * Checks the orders that would bring a level from its present count to its goal, or that there are
 * none when the remaining guests cannot manage it. A table of cases goes through coins, smiles,
 * dishes and named foods, mostly in pairs on either side of what is possible. The total number of
 * dishes is compared, and the limits on dishes per order and orders per guest are checked
 * separately.
 */
#include "game/gameplay/OrdersToWin.h"

#include <gtest/gtest.h>

#include "game/gameplay/LevelDataCount.h"

using GamePlay::LevelDataCount;
using GamePlay::OrdersToWin;

TEST(OrdersToWin, BringWhatIsMissingOrAreNone) {
  // Keeps "impossible" apart from 0, which is a real answer: 6 missing smiles need three guests
  // but no dishes, while 7 are too many for them.
  constexpr int kCannot = -1;
  LevelData coins{.gold = 100}, smiles{.smile = 20}, dishes{.dish = 20}, food, locked;
  food.food_1_num = food.food_2_num = locked.food_1_num = 5;
  food.food_1_type = {"tea"};
  food.food_2_type = {"cake", "pie"};
  locked.food_1_type = {"stew"};
  FoodUnits prices;
  prices["tea"] = 5;
  prices["cake"] = 20;
  struct Case {
    const char* name;
    const LevelData& level;
    LevelDataCount count;
    int guests, worth, dishes;  // what they order together
  };
  // With 90 coins missing, five cakes at 20 are enough; one guest takes three, worth 60, or 120
  // when coins count double. Pie and stew have no price and so cannot be ordered.
  for (const Case& one : {Case{"coins", coins, {.gold = 10}, 3, 1, 5},
                          {"coins, too few guests", coins, {.gold = 10}, 1, 1, kCannot},
                          {"double coins", coins, {.gold = 10}, 1, 2, 3},
                          {"smiles", smiles, {.smile = 14}, 3, 1, 0},
                          {"smiles, too few guests", smiles, {.smile = 13}, 3, 1, kCannot},
                          {"dishes", dishes, {.dish = 11}, 3, 1, 9},
                          {"dishes, too few guests", dishes, {.dish = 10}, 3, 1, kCannot},
                          {"two kinds", food, {.food_1 = 3, .food_2 = 1}, 3, 1, 6},
                          {"two kinds, too few guests", food, {.food_1 = 3, .food_2 = 1}, 1, 1, kCannot},
                          {"one that can't be cooked", locked, {}, 9, 1, kCannot}}) {
    OrdersToWin::Orders orders = OrdersToWin::Make(one.level, one.count, prices, one.guests, one.worth);
    int ordered = orders ? 0 : kCannot;
    for (const FoodOrder& order : orders.value_or(std::vector<FoodOrder>())) {
      ordered += static_cast<int>(order.size());
      EXPECT_LE(order.size(), 3u) << one.name;
    }
    EXPECT_EQ(ordered, one.dishes) << one.name;
    if (orders) {
      EXPECT_LE(static_cast<int>(orders->size()), one.guests) << one.name;
    }
  }
}
