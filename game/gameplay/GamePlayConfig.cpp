/*
 * Prices the dishes of a menu by adding up the upgrades they are made of.
 */
#include "game/gameplay/GamePlayConfig.h"

#include "game/gameplay/GamePlayManager.h"
#include "game/progression/upgrades/UpgradeManager.h"

COMPONENT(GamePlayConfig);
COMPONENT(Food);

void GamePlayConfig::CachePrices(bool withLocked) {
  // The Food tags are read once, when the list is still empty.
  if (listFoodInfor.empty())
    for (Food* food : node().GetInChildren<Food>())
      listFoodInfor.push_back({food->name(), food->topping, food->price});
  // Rebuilt at each call, since what is locked depends on the current level. With bun at 3 and
  // meat at 5 a burger costs 8; if meat unlocks at level 6, it has no entry at level 5.
  dicPriceFood.Clear();
  for (const FoodInfor& food : listFoodInfor) {
    int sum = 0;
    bool locked = false;
    for (const std::string& part : food.priceFoodByUpgrade) {
      const UpgradeData* row = UpgradeManager::GetUpgradeData(part);
      if (!row) continue;
      locked = !withLocked && row->unlockAt > GamePlay::GamePlayManager::currentLevel;
      if (locked) break;
      sum += row->foodPrice;
    }
    if (!locked) dicPriceFood[food.foodName] = sum;
  }
}

int GamePlayConfig::GetFoodPrice(const std::string& foodName) const {
  const int* price = dicPriceFood.Find(foodName);
  // A dish without an entry costs 0.
  return price ? *price : 0;
}

const FoodInfor* GamePlayConfig::GetFoodInforByName(const std::string& foodName) const {
  for (const FoodInfor& food : listFoodInfor)
    if (food.foodName == foodName) return &food;
  return nullptr;
}
