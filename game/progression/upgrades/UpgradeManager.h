#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "game/data/OfPlayer.h"
#include "game/progression/upgrades/UpgradeConfig.h"

// Reads the upgrades of each restaurant once, and tells the kitchen how good its items are. A restaurant of
// -1 is the current one, a level of -1 the one being played.
class UpgradeManager {
 public:
  static constexpr const char* UPGRADE_FILE_NAME = "UpgradeConfig.json";

  // None if the restaurant's file is missing or damaged; it is then tried again next time.
  static const UpgradeConfig* GetUpgradeDatas(int id);
  static std::optional<UpgradeConfig> ParseConfig(int id);
  static const std::vector<UpgradeData>* GetAllUpgradeData(int hotelId);
  // From which level an item is there; -1 for an unknown one.
  static int GetLevelUnlock(const std::string& configName, int hotelId = -1);
  // The row that holds for an item now. A level that was bought counts once its delivery is claimed.
  static const UpgradeData* GetUpgradeData(const std::string& configName, int restId = -1, int levelId = -1);

  // Whether the map opens the upgrade screen by itself, after a lost level.
  static bool CanAutoShowUpgrade();
  static void ResetCountLose() { countLoseTime = 1; }
  static void CountLoseTime() { ++countLoseTime; }

 private:
  static inline int countLoseTime = 0;
  static inline bool showLoseFirstTime = true;
  OF_PLAYER(ResetCountLose, showLoseFirstTime);
};
