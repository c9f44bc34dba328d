/*
 * Looks up the levels of one item by walking through all rows, which therefore need no particular
 * order.
 */
#include "game/progression/upgrades/UpgradeConfig.h"

#include <algorithm>

const UpgradeData* UpgradeConfig::FindLevel(int id, int level) const {
  for (const UpgradeData& row : data)
    if (row.id == id && row.level == level) return &row;
  return nullptr;
}

// 0 for an unknown id.
int UpgradeConfig::TopLevel(int id) const {
  int top = 0;
  for (const UpgradeData& row : data)
    if (row.id == id) top = std::max(top, row.level);
  return top;
}

// Counts rows, not the highest level: levels 1, 2 and 4 give 3 here, but 4 from TopLevel.
int UpgradeConfig::CountLevels(int id) const {
  return static_cast<int>(std::ranges::count(data, id, &UpgradeData::id));
}
