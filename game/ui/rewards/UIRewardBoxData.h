#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/object/Action.h"
#include "game/data/GameRewardItem.h"
#include "game/ui/top_bar/TopBarConfig.h"

// What a feature asks of the reward box.
struct UIRewardBoxData {
  int numRewardInRow = 10;
  std::vector<GameRewardItem> rewards;  // shown, and granted
  Action<> onClaim;                     // once the box is gone
  int sortingOrder = -1;
  std::string sortingLayer = "UILayer";
  int restId = -2;  // the region whose coins the top bar shows; see TopBarConfig
  std::string headerText1, headerText2;
  bool addReward = true;  // granted when the box opens
  bool showLoyaltyReward = false;
  std::optional<TopBarConfig> customizeTopBar;

  // --- written in monetisation/wheels/LoyaltyController.cpp
  // Adds the loyalty cards that come with a product that was bought.
  void GetBonusBuyIAP(const std::string& productId);
};
