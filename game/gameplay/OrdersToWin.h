#pragma once

#include <optional>
#include <vector>

#include "game/gameplay/OrderPlan.h"

namespace GamePlay {

struct LevelDataCount;

// The orders by which guests who are still to come can win a level that lacks something: at most one for
// each, who gets none may order anything. None at all if so many can't win it, whatever they order.
class OrdersToWin {
 public:
  using Orders = std::optional<std::vector<FoodOrder>>;

  // `worth`: how often each dish and each smile counts.
  static Orders Make(const LevelData& level, const LevelDataCount& count, const FoodUnits& prices, int guests,
                     int worth);
  // In the level being played. Who is there already brings what he waits for.
  static Orders Make(int guests);
  // The same for all who can still come if the clock goes on for so long.
  static Orders Within(int seconds);
  // Whether the level can still be won in the time that is left, once what was forbidden is forgiven.
  static bool CanStillWin();
};

}  // namespace GamePlay
