#pragma once

#include <vector>

#include "game/monetisation/store/Purchase.h"

// What follows when something bought has become the player's.
class PurchaseArrival {
 public:
  // Lets the offer note it in the saved game; see PURCHASED.
  static void Note(const PurchaseData& product);
  // For the map, once it is there.
  static void Keep(const std::vector<GameRewardItem>& rewards);
  // At once if somebody waits for it; else the map shows it when its turn comes, and no level is disturbed.
  static void Show(const std::vector<GameRewardItem>& rewards, RewardLook look, bool isAwaited);
};
