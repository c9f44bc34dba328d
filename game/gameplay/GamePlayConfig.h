#pragma once

#include "engine/data/OrderedMap.h"
#include "engine/object/Singleton.h"

// A dish of the restaurant and what its price is made of.
struct FoodInfor {
  std::string foodName;
  bool countAddTopping = false;
  std::vector<std::string> priceFoodByUpgrade;  // upgrades whose prices add up
  FIELDS(FoodInfor, foodName, countAddTopping, priceFoodByUpgrade)
};

// The menu of the restaurant; stands in its kitchen's template.
class GamePlayConfig : public SingletonOnce<GamePlayConfig> {
 public:
  std::vector<FoodInfor> listFoodInfor;
  OrderedMap<std::string, int> dicPriceFood;  // in the menu's order, on which the drawn orders depend

  // Foods of which a part is not unlocked yet have no price, and so are never ordered.
  void CacheFoodPrice() { CachePrices(false); }
  void CacheFoodPriceEndless() { CachePrices(true); }
  int GetFoodPrice(const std::string& foodName) const;
  const FoodInfor* GetFoodInforByName(const std::string& foodName) const;

  FIELDS(GamePlayConfig, listFoodInfor)

 private:
  void CachePrices(bool withLocked);
};

// In kitchen files a dish is its own tag, so that a menu reads like one:
//   <Food name="burger" price="bun meat" topping="true"/>
class Food : public Component {
 public:
  std::vector<std::string> price;
  bool topping = false;
  FIELDS(Food, price, topping)
};
