/*
 * Describes what a second chance costs and which packs go with it. The nesting runs from the table
 * to one SecondChanceConfig, then to packs picked by loss reasons, then to named groups of
 * rewards. The table has no FIELDS of its own and hands out its config through Content().
 */
#pragma once

#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"
#include "game/data/tables/UnlockData.h"

// Packs offered with a second chance, by the reason of the loss.
struct RewardPackData {
  std::string contentReward;
  std::string packName;
  std::vector<GameRewardItem> rewards;
  FIELDS(RewardPackData, contentReward, packName, rewards)
};

struct ModelSecondChancePack {
  int packId = 0;
  // A list, so one pack can serve several reasons.
  std::vector<int> reasonLoses;
  std::vector<RewardPackData> rewardDatas;
  FIELDS(ModelSecondChancePack, packId, reasonLoses, rewardDatas)
};

struct SecondChanceConfig {
  UnlockData unlockData;
  int priceDefault = 0;
  int priceAddNextTime = 0;
  std::vector<ModelSecondChancePack> dataPacks;
  FIELDS(SecondChanceConfig, unlockData, priceDefault, priceAddNextTime, dataPacks)
};

struct TableSecondChance : ConfigTable<TableSecondChance> {
  static constexpr const char* FILE_NAME = "table_second_chance.json";
  SecondChanceConfig datas;
  // A reference that can be written through, so filling it fills the table itself.
  auto& Content() { return datas; }
};
