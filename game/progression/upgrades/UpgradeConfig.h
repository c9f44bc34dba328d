#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "game/data/GameRewardItem.h"

// One level of one kitchen item: what it does at that level, and what the level costs. The rows with the same
// id are one item.
struct UpgradeData {
  int id = 0;
  std::string configName;  // by which the kitchen's objects name the item
  std::string img;
  int level = 0;
  int hide = 0;  // 1: never shown; the item that lists it in `targetIds` stands in for it
  std::vector<int> targetIds;
  int unlockAt = 0;  // the level from which the item is there
  int recommend =
      0;  // lower first, 0 never; the level from which the row holds where items upgrade by themselves

  float productionTime = 0;
  int foodPrice = 0;
  int quantity = 0;

  int costCoin = 0, costGem = 0;
  int timeDelivery = 0;                   // seconds; below 1 it is there at once
  int coinDelivery = 0, gemDelivery = 0;  // to have it at once

  int tab = 0, row = 0, col = 0;  // its place on the upgrade screen
  float iconWidth = 0, iconHeight = 0, iconPosX = 0, iconPosY = 0, rotation = 0;
  float iconDetailWidth = 145, iconDetailHeight = 130;
  FIELDS(UpgradeData, id, configName, img, level, hide, targetIds, unlockAt, recommend, productionTime,
         foodPrice, quantity, costCoin, costGem, timeDelivery, coinDelivery, gemDelivery, tab, row, col,
         iconWidth, iconHeight, iconPosX, iconPosY, rotation, iconDetailWidth, iconDetailHeight)

  bool IsHidden() const { return hide == 1; }
};

// A gift for so many levels bought.
struct UpgradeProgressData {
  int id = 0, score = 0;
  std::vector<GameRewardItem> reward;
  FIELDS(UpgradeProgressData, id, score, reward)
};

// All upgrades of a restaurant.
struct UpgradeConfig {
  int exchangeRate = 0;  // coins for one gem
  int auto_upgrade = 0;  // 1: items are as good as the level being played asks for, and not bought
  std::string prefix_multi;
  std::vector<UpgradeData> data;
  std::vector<UpgradeProgressData> data_progress;
  FIELDS(UpgradeConfig, exchangeRate, auto_upgrade, prefix_multi, data, data_progress)

  const UpgradeData* FindLevel(int id, int level) const;
  int TopLevel(int id) const;
  int CountLevels(int id) const;
};
