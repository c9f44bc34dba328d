/*
 * Builds order plans from small levels and price lists, then checks how many of each food are
 * planned and how many orders have one, two or three dishes. Make turns the level, its difficulty
 * and the prices into a plan, and Draw turns that plan into the orders themselves. The helpers
 * read a missing entry as 0, so that a plan can be compared with plain numbers.
 */
#include "game/gameplay/OrderPlan.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {

FoodUnits Prices(std::initializer_list<FoodUnits::Entry> entries) {
  FoodUnits prices;
  for (const auto& [food, price] : entries) prices[food] = price;
  return prices;
}

// Gives the number of orders with one, two and three dishes, so "2 3 0" means two single orders
// and three pairs, 8 dishes in all.
std::string Sizes(const OrderPlan& plan) {
  std::string text;
  for (int size : {1, 2, 3})
    text += (size > 1 ? " " : "") + std::to_string(plan.sizes.Find(size) ? *plan.sizes.Find(size) : 0);
  return text;
}

int Units(const OrderPlan& plan, const std::string& food) {
  return plan.units.Find(food) ? *plan.units.Find(food) : 0;
}

}  // namespace

TEST(OrderPlan, ACoinLevelServesWhatItsGoalIsWorth) {
  LevelData level{.gold = 300};
  level.target_coin_goal = 300;
  HardLevelConfig hard{.O2 = 33, .O3 = 34};
  FoodUnits prices = Prices({{"tea", 10}, {"cake", 20}});
  // 6 teas at 10 and 12 cakes at 20 make the 300 coins. Of these 18 dishes about a third goes into
  // threes (2 orders), a third into pairs (3 orders) and the rest into 6 single orders.
  OrderPlan plan = OrderPlan::Make(level, hard, prices, false);
  EXPECT_EQ(Units(plan, "tea"), 6);
  EXPECT_EQ(Units(plan, "cake"), 12);
  std::vector<size_t> sizes;
  for (const FoodOrder& order : plan.Draw(prices)) sizes.push_back(order.size());
  EXPECT_EQ(sizes, (std::vector<size_t>{3, 3, 2, 2, 2, 1, 1, 1, 1, 1, 1}));
}

TEST(OrderPlan, ADishLevelSharesItsDishesAmongTheCustomers) {
  struct Case {
    int dishes;
    // Five customers take at most 15 dishes, so 16 still gives five threes. With 4 dishes, too few
    // for everybody, or with 20, no sizes are planned, yet Draw must still return orders.
    const char* sizes;
  } cases[] = {{8, "2 3 0"}, {12, "0 3 2"}, {15, "0 0 5"}, {16, "0 0 5"}, {4, "0 0 0"}, {20, "0 0 0"}};
  FoodUnits prices = Prices({{"a", 5}, {"b", 5}, {"c", 5}});
  for (const Case& c : cases) {
    LevelData level{.num_cus = 5, .dish = 1};
    level.min_dish = c.dishes;
    OrderPlan plan = OrderPlan::Make(level, {}, prices, false);
    EXPECT_EQ(Sizes(plan), c.sizes) << c.dishes;
    EXPECT_FALSE(plan.Draw(prices).empty()) << c.dishes;
  }
  LevelData level{.num_cus = 5, .dish = 1};
  level.min_dish = 8;
  EXPECT_EQ(Units(OrderPlan::Make(level, {}, prices, false), "c"), 4);
  // A favoured dish takes the place of others.
  level.food_weight = {{"a", 1.0f}};
  OrderPlan favoured = OrderPlan::Make(level, {}, prices, false);
  EXPECT_EQ(Units(favoured, "a"), 4);
  EXPECT_EQ(Units(favoured, "b") + Units(favoured, "c"), 4);
}

TEST(OrderPlan, AFoodLevelOrdersWhatItsGoalsNeed) {
  LevelData level{.num_cus = 4, .food_1_num = 5};
  level.food_1_type = {"a", "b"};
  level.min_food1 = 5;
  FoodUnits prices = Prices({{"a", 10}, {"b", 10}, {"c", 20}});
  OrderPlan plan = OrderPlan::Make(level, {}, prices, false);
  EXPECT_EQ(Units(plan, "a"), 2);
  EXPECT_EQ(Units(plan, "b"), 3);
  EXPECT_EQ(Sizes(plan), "3 1 0");
  level.target_coin_goal = 1000;
  // Four customers with three dishes at the top price of 20 bring 240 coins, far below 1000, so
  // every order is filled up to three.
  EXPECT_EQ(Sizes(OrderPlan::Make(level, {}, prices, false)), "0 0 4");
}

TEST(OrderPlan, NothingToSellIsNoCrash) {
  LevelData level{.num_cus = 3, .food_1_num = 1};
  level.food_1_type = {"a"};
  level.min_food1 = 3;
  // The second list sells something, but not the food of the goal and at a price of 0. Orders must
  // still come from it; just the empty list gives none.
  for (const FoodUnits& prices : {FoodUnits(), Prices({{"b", 0}})}) {
    OrderPlan plan = OrderPlan::Make(level, {}, prices, false);
    EXPECT_EQ(plan.Draw(prices).empty(), prices.IsEmpty());
  }
}
