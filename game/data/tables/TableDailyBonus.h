#pragma once

#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"

// The rewards for coming back seven days in a row.
struct DailyBonusData {
  int id = 0;
  int enable_double = 0;
  std::vector<GameRewardItem> rewards;
  FIELDS(DailyBonusData, id, enable_double, rewards)
};

struct TableDailyBonus : ConfigTable<TableDailyBonus> {
  static constexpr const char* FILE_NAME = "table_dailybonus.json";
  std::vector<DailyBonusData> configDay;
  FIELDS(TableDailyBonus, configDay)
};
