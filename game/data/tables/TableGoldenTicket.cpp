/*
 * Checks the golden ticket table and returns a sentence for each fault found. The table itself
 * stays as it is. No check ends the run, so one call reports a missing game mode, a misplaced
 * level and a wrong total together.
 */
#include "game/data/tables/TableGoldenTicket.h"

#include <fmt/format.h>

#include <algorithm>

using namespace GoldenTicket;

std::vector<std::string> TableGoldenTicket::Mistakes() const {
  std::vector<std::string> found;
  for (GameMode mode : {GameMode::NORMAL, GameMode::HARD}) {
    auto row = std::ranges::find(loss_points, mode, &PointPerLoss::mode);
    if (row == loss_points.end() || row->points.empty())
      found.push_back(fmt::format("game mode {} has no points", static_cast<int>(mode)));
  }
  int sum = 0;
  for (size_t i = 0; i < level_rewards.size(); ++i) {
    const LevelConfig& row = level_rewards[i];
    sum += row.points;
    // What was claimed is saved by level, and looked up by the row's place.
    if (row.level != static_cast<int>(i))
      found.push_back(fmt::format("level {} stands in place {}", row.level, i));
    if (row.rewards.size() != 2)
      found.push_back(fmt::format("level {} needs a free and a golden gift", row.level));
  }
  // Levels count from 0, so maxLevel is also the index of the last row: a maxLevel of 30 needs 31
  // rows.
  if (static_cast<int>(level_rewards.size()) != maxLevel + 1)
    found.push_back(fmt::format("the last level must be {}", maxLevel));
  if (sum != maxPoints) found.push_back(fmt::format("the levels take {} points, not {}", sum, maxPoints));
  return found;
}
