/*
 * Lists the backpack's items and the rates at which cards turn into boosters.
 */
#pragma once

#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"

// How many booster cards of a kind make one booster.
struct BackPackConvertData {
  RewardType cardType{};
  RewardType rewardConvertTo{};
  // With a cost of 5, ten cards of cardType make two of rewardConvertTo.
  int cost = 0;
  FIELDS(BackPackConvertData, cardType, rewardConvertTo, cost)
};

struct TableBackPack : ConfigTable<TableBackPack> {
  static constexpr const char* FILE_NAME = "table_backpack.json";
  std::vector<int> backpackItems;
  std::vector<BackPackConvertData> convertConfigs;
  FIELDS(TableBackPack, backpackItems, convertConfigs)
};
