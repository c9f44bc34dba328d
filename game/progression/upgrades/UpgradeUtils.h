#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/draw/Sprite.h"
#include "game/progression/upgrades/UpgradeConfig.h"

// Questions about how far a restaurant is upgraded. Without a configuration the answer is no, 0 or none.
// Found rows stay where they are for the whole run.
class UpgradeUtils {
 public:
  // Whether the player has come far enough in the restaurant for the item.
  static bool IsUnlocked(int restId, const UpgradeData& row);
  // Something there has a next level, which the player can also pay if asked. `upgradeType` is a tab, -1 any.
  static bool CanMakeUpgrade(int restId, bool checkEnoughCoinGem, int upgradeType = -1);
  static bool IsFullUpgrade(int hotelId, bool checkDeliveryTime);
  static bool IsUpgradedAnyItem(int hotelId);
  static void GetSpentCoinGemOnUpgrade(int hotelId, int& totalGemSpent, int& totalCoinSpent);
  // How many items have such a level, and how many have reached it.
  static void GetTotalUpgradeCountByLevel(int hotelId, int upgradeLvl, int& upgradedCount,
                                          int& upgradeableLvl, bool checkTimeDeliver);
  static int GetUpgradeMaxCount(int hotelId, bool checkDeliveryTime);
  static int GetUpgradedCount(int mapId);  // levels bought
  // Deliveries that wait to be claimed; none without a configuration.
  static std::optional<std::vector<const UpgradeData*>> GetListItemsNeedClaim(int mapId,
                                                                              std::string& prefixMulti);

  static std::string GetItemNameI18N(int hotelId, int itemId);
  static std::string GetDeliveryTimeFormat(int seconds);

  static const UpgradeData* FindRecommendItem(int mapId);
  static SpritePtr GetRecommendItemImage(int mapId, const UpgradeData*& upgradeItemData);
  // What a tab selects when the recommended item is in another.
  static const UpgradeData* FindHighestRecommendItem(int mapId, const std::vector<const UpgradeData*>& data);
  // An item that can be brought to this level next, of the first restaurant that has one, with the
  // restaurant's id.
  static std::optional<std::pair<int, const UpgradeData*>> GetItemCanUpgradeInAllUnlockedRest(
      int upgradeLevel);
};
