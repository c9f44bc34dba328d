#pragma once

#include <vector>

#include "engine/data/Fields.h"
#include "game/data/GameRewardItem.h"

enum class PaidWheel { Silver, Gold, Coins };

// A turn of a prize wheel, from the tap until the wheel has stopped. What was drawn is saved at once, and so
// whoever ends the game during the turn has still made it: price and prize change hands at the next start.
struct OwedTurn {
  PaidWheel wheel{};
  int price = 0;   // in cards or coins; 0 for a free turn
  int restId = 0;  // whose coins
  std::vector<GameRewardItem> prize;
  FIELDS(OwedTurn, wheel, price, restId, prize)

  void Save() const;
  // Takes the price and gives the prize, once. None without a turn.
  static std::vector<GameRewardItem> Settle();
};
