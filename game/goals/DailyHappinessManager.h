#pragma once

#include <memory>

struct TableDailyHappiness;

namespace DailyHappiness {

// The daily happiness tasks. There are none yet.
class DailyHappinessManager {
 public:
  static inline std::shared_ptr<const TableDailyHappiness> TableConfigs;

  static bool CanShowDailyHappinessIconOnMap() { return false; }
  static bool CanShowNoti() { return false; }
};

}  // namespace DailyHappiness
