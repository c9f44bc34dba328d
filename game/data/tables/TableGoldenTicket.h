#pragma once

#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"
#include "game/data/tables/UnlockData.h"

namespace GoldenTicket {

enum class GameMode { NORMAL, HARD };

// The points of a level that was won after so many losses.
struct PointConfig {
  int loss = 0;
  int point = 0;
  FIELDS(PointConfig, loss, point)
};

struct PointPerLoss {
  GameMode mode{};
  std::vector<PointConfig> points;
  FIELDS(PointPerLoss, mode, points)
};

// A step of the pass: the points that lead to it and what it gives.
struct LevelConfig {
  int level = 0;
  int points = 0;
  std::vector<GameRewardItem> rewards;
  FIELDS(LevelConfig, level, points, rewards)
};

}  // namespace GoldenTicket

// The pass of rewards for won levels, with a second column for money.
struct TableGoldenTicket : ConfigTable<TableGoldenTicket> {
  static constexpr const char* FILE_NAME = "table_golden_ticket.json";
  float price = 0;
  std::string product_id;
  std::vector<GoldenTicket::PointPerLoss> loss_points;
  std::vector<GoldenTicket::LevelConfig> level_rewards;
  std::string EVENT_TYPE = "golden_pass";
  int maxPoints = 0;
  UnlockData featureUnlock;
  UnlockData dropdownUnlock;
  int maxLevel = 30;
  // Everything that is wrong with the table, a sentence each.
  std::vector<std::string> Mistakes() const;
  FIELDS(TableGoldenTicket, price, product_id, loss_points, level_rewards, EVENT_TYPE, maxPoints,
         featureUnlock, dropdownUnlock, maxLevel)
};
