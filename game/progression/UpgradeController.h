#pragma once

#include <memory>
#include <vector>

#include "engine/object/Singleton.h"
#include "game/progression/UpgradeConfig.h"
#include "game/progression/Upgrade_State.h"

class Atlas;

// The upgrade screen of a restaurant. It cannot be opened yet; what it says of an item is decided here
// already.
class UpgradeController : public SingletonOnce<UpgradeController> {
 public:
  struct UpgradeArgs {
    int mapId = 0, regionId = 0;
    std::shared_ptr<const Atlas> atlas;
    const UpgradeConfig* data = nullptr;
    int exchangeRate = 0;
    std::vector<UpgradeProgressData> data_progress;
  };

  static inline bool haveTutUpgrade = false;  // a tutorial will open the screen, so the map does not
  static inline const UpgradeData* recommendItemData = nullptr;

  UpgradeArgs upgradeArgs;

  // Of the item's own row and that of its next level, or twice its top row.
  Upgrade_State GetUpgradeStateEnum(const UpgradeData& currentData, const UpgradeData& nextData) const;
  void UpdateRecommendData() const;
};
