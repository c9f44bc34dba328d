/*
 * Decides before a level starts what its customers will order, in two steps. Make chooses one of
 * three ways of planning by the level's goals and fills in how often each dish is ordered and how
 * many orders there are of each size. Draw then puts the dishes into a pool and deals them out at
 * random, size by size. The maps are walked in their own order, so inserting in another order
 * changes which dish takes a remainder and what the same random numbers draw.
 */
#include "game/gameplay/OrderPlan.h"

#include <algorithm>
#include <cmath>

#include "engine/data/Log.h"
#include "engine/data/Random.h"

namespace {

// Shares are worked out in single precision; halves go away from zero.
int Nearest(float value) { return static_cast<int>(std::round(static_cast<double>(value))); }
// A level without customers gets 0 here, and then no order size receives a count.
int Divide(int a, int b) { return b == 0 ? 0 : a / b; }

bool Holds(const std::vector<std::string>& names, const std::string& name) {
  return std::ranges::find(names, name) != names.end();
}

// The first entry for a dish counts. The pointer leads into the level's own list, so it holds only
// while that list lives unchanged.
const FoodWeightData* WeightOf(const LevelData& level, const std::string& food) {
  auto found = std::ranges::find(level.food_weight, food, &FoodWeightData::food);
  return found == level.food_weight.end() ? nullptr : &*found;
}

// How many of each dish are worth a number of coins together, the heavier ones more often. `squareOf` is what
// the mean price is taken over.
template <class Mean>
FoodUnits SpreadCoins(const LevelData& level, const FoodUnits& prices, const Mean& share) {
  std::vector<float> weights;
  float sum = 0, mean = 0;
  for (const auto& [food, price] : prices) {
    const FoodWeightData* extra = WeightOf(level, food);
    auto base = static_cast<float>(price);
    // A weight of 0.5 makes a dish with a price of 20 count as 30; without an entry the price
    // itself is the weight.
    weights.push_back(extra ? base + extra->weight * base : base);
    sum += weights.back();
  }
  FoodUnits units;
  // An empty price list ends here, before anything is divided by the sum.
  if (sum <= 0) return units;
  size_t i = 0;
  // In ForCoins, prices of 10 and 20 without extra weights and a goal of 500 give a sum of 30 and
  // a mean of (100 + 400) / 30, about 16.7. That asks for 30 dishes, split into 10 and 20, which
  // bring in 100 + 400 coins.
  for (const auto& [food, price] : prices) mean += share(weights[i++], static_cast<float>(price)) / sum;
  if (mean <= 0) return units;
  i = 0;
  for (const auto& [food, price] : prices)
    units[food] = Nearest(weights[i++] / sum * static_cast<float>(level.target_coin_goal) / mean);
  return units;
}

int Sum(const FoodUnits& units) {
  int sum = 0;
  for (const auto& [food, count] : units) sum += count;
  return sum;
}

}  // namespace

// The first goal that fits decides, so a level with goals for both dishes and foods is planned by
// its dishes. An endless level passes over the dish goal.
OrderPlan OrderPlan::Make(const LevelData& level, const HardLevelConfig& hard, const FoodUnits& prices,
                          bool isEndless) {
  if (level.dish >= 1 && !isEndless) return ForDishes(level, prices);
  if (level.food_1_num >= 1 || level.food_2_num >= 1) return ForFoods(level, prices);
  return ForCoins(level, hard, prices);
}

OrderPlan OrderPlan::ForCoins(const LevelData& level, const HardLevelConfig& hard, const FoodUnits& prices) {
  OrderPlan plan;
  plan.units = SpreadCoins(level, prices, [](float weight, float price) { return weight * price; });
  int total = Sum(plan.units);
  auto t = static_cast<float>(total);
  // O3 and O2 are percentages of the dishes, not of the orders. With 30 dishes, an O3 of 30 and an
  // O2 of 40 give 3 orders of three and 6 of two; the 9 dishes left over go out singly.
  int threes = Nearest(hard.O3 * t / 100 / 3), twos = Nearest(hard.O2 * t / 100 * 0.5f);
  plan.sizes[3] = threes;
  plan.sizes[2] = twos;
  // Rounding can hand out more than there is: 2 dishes with an O3 of 100 make one order of three
  // and would leave -1 here.
  plan.sizes[1] = std::max(0, total - 3 * threes - 2 * twos);
  return plan;
}

OrderPlan OrderPlan::ForFoods(const LevelData& level, const FoodUnits& prices) {
  int inFirst = 0, inSecond = 0;
  for (const auto& [food, price] : prices) {
    inFirst += Holds(level.food_1_type, food);
    inSecond += Holds(level.food_2_type, food);
  }
  FoodUnits first, second, others;
  for (const auto& [food, price] : prices) {
    if (Holds(level.food_1_type, food))
      first[food] = Divide(level.min_food1, inFirst);
    else if (Holds(level.food_2_type, food))
      second[food] = Divide(level.min_food2, inSecond);
    else
      others[food] = price;
  }
  // What does not divide evenly goes to the last dish of the group that can be cooked at this level.
  auto fill = [](FoodUnits& group, const std::vector<std::string>& names, int wanted) {
    // With 7 wanted from three dishes, each has got 2 and 1 is missing.
    int missing = wanted - Sum(group);
    if (missing <= 0) return;
    for (auto name = names.rbegin(); name != names.rend(); ++name)
      if (int* count = group.Find(*name)) {
        *count += missing;
        return;
      }
    Log::Error("no dish of a wanted group can be cooked yet");
  };
  fill(first, level.food_1_type, level.min_food1);
  fill(second, level.food_2_type, level.min_food2);

  OrderPlan plan;
  plan.units = first;
  for (const auto& [food, count] : second) plan.units[food] = count;

  int planned = 0, added = 0, wanted = level.min_food1 + level.min_food2;
  if (level.target_coin_goal >= 1 && !others.IsEmpty()) {
    FoodUnits more = SpreadCoins(level, others, [](float, float price) { return price * price; });
    planned = Sum(more);
    // The plan allows three dishes for each customer, and the wanted ones have first claim on
    // them. If the room runs out, the dishes late in the map go short.
    int room = 3 * level.num_cus - wanted;
    for (const auto& [food, count] : more)
      for (int i = 0; i < count && added < room; ++i, ++added) ++plan.units[food];
  }
  // If the room ran out above, there are at least three dishes for each customer and rest is not
  // used; otherwise planned equals added and rest is exact. For 10 customers and 24 dishes, each
  // is 2 and rest is 4: six orders of two and four of three.
  int customers = level.num_cus, each = Divide(added + wanted, customers),
      rest = wanted + planned - each * customers;
  for (int size : {1, 2, 3}) plan.sizes[size] = 0;
  if (each == 1 || each == 2) {
    plan.sizes[each] = customers - rest;
    plan.sizes[each + 1] = rest;
  } else if (each >= 3) {
    plan.sizes[3] = customers;
  }
  return plan;
}

OrderPlan OrderPlan::ForDishes(const LevelData& level, const FoodUnits& prices) {
  OrderPlan plan;
  int customers = level.num_cus, each = Divide(level.min_dish, customers),
      rest = level.min_dish - each * customers;
  for (int size : {1, 2, 3}) plan.sizes[size] = 0;
  if (each == 3) plan.sizes[3] = customers;
  if (each == 1 || each == 2) {
    plan.sizes[each] = customers - rest;
    plan.sizes[each + 1] = rest;
  }
  int foods = prices.Count();
  if (foods == 0) return plan;
  // 20 dishes among three foods make 6, 6 and 8, since the last one takes the remainder.
  for (const auto& [food, price] : prices) plan.units[food] = level.min_dish / foods;
  (plan.units.end() - 1)->second += level.min_dish % foods;
  if (level.food_weight.empty()) return plan;

  // Every extra one of a favoured dish pushes out one of the others.
  FoodUnits favoured, plain;
  int extra = 0, left = 0;
  for (const auto& [food, count] : plan.units) {
    if (const FoodWeightData* weight = WeightOf(level, food)) {
      // Cut down to whole dishes: a weight of 0.5 on a count of 7 adds 3.
      int more = static_cast<int>(weight->weight * static_cast<float>(count));
      favoured[food] = count + more;
      extra += more;
    } else {
      plain[food] = count;
      left += count;
    }
  }
  // left is the sum of the counts in plain, so while it is at least 1 some dish can still give one
  // up, and drawing again after a 0 comes to an end.
  while (extra >= 1 && left >= 1) {
    int& count = (plain.begin() + Random::Range(0, plain.Count()))->second;
    if (count < 1) continue;
    --count;
    --extra;
    --left;
  }
  plan.units = plain;
  for (const auto& [food, count] : favoured) plan.units[food] = count;
  return plan;
}

std::vector<FoodOrder> OrderPlan::Draw(const FoodUnits& prices) const {
  // One entry for each planned dish, so a dish is drawn as often as its remaining count makes
  // likely.
  std::vector<std::string> pool;
  for (const auto& [food, count] : units)
    for (int i = 0; i < count; ++i) pool.push_back(food);
  std::vector<FoodOrder> orders;
  for (const auto& [size, count] : sizes) {
    for (int i = 0; i < count; ++i) {
      FoodOrder order;
      for (int dish = 0; dish < size; ++dish) {
        if (pool.empty()) {
          Log::Error("het food de gen order roi....");
          continue;
        }
        auto drawn = pool.begin() + Random::Range(0, static_cast<int>(pool.size()));
        order.push_back(*drawn);
        pool.erase(drawn);
      }
      // An order that found the pool empty is dropped, while one that got only some of its dishes
      // is kept.
      if (!order.empty()) orders.push_back(std::move(order));
    }
  }
  // Comes about when every size is 0 or no dish was planned.
  if (orders.empty() && !prices.IsEmpty()) {
    Log::Error("the level plans no orders; everybody gets the first dish");
    orders.push_back({prices.begin()->first});
  }
  return orders;
}
