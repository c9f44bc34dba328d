/*
 * Holds the settings of three wheels. TableLoyalty has a silver and a gold one of the same shape,
 * each with its price and its entries, while TableSpinWheel has a list of prices, an unlock
 * condition and entries that also carry an icon and a kind. Each entry of any wheel can give
 * several rewards.
 */
#pragma once

#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"
#include "game/data/tables/UnlockData.h"

// The two wheels that are turned with loyalty cards.
struct LoyaltySpinRewardData {
  int ratio = 0;
  std::vector<GameRewardItem> rewards;
  FIELDS(LoyaltySpinRewardData, ratio, rewards)
};

struct LoyaltySpinData {
  // The default applies to silver and gold separately, as each has its own LoyaltySpinData.
  int price_spin = 10;
  std::vector<LoyaltySpinRewardData> spin_datas;
  FIELDS(LoyaltySpinData, price_spin, spin_datas)
};

struct TableLoyalty : ConfigTable<TableLoyalty> {
  static constexpr const char* FILE_NAME = "table_loyalty.json";
  LoyaltySpinData silver;
  LoyaltySpinData gold;
  FIELDS(TableLoyalty, silver, gold)
};

// Normal is 0, so an entry without a spinType counts as Normal.
enum class SpinType { Normal, Special, Jackpot };

// The wheel that is turned for gems, each time at a higher price.
struct ModelSpinWheel {
  std::string iconName;
  SpinType spinType{};
  int percentTo = 0;
  std::vector<GameRewardItem> rewards;
  FIELDS(ModelSpinWheel, iconName, spinType, percentTo, rewards)
};

struct TableSpinWheel : ConfigTable<TableSpinWheel> {
  static constexpr const char* FILE_NAME = "table_spin_wheel.json";
  std::vector<int> price;
  int priceUp = 100;
  UnlockData unlockData;
  std::vector<ModelSpinWheel> spinData;
  FIELDS(TableSpinWheel, price, priceUp, unlockData, spinData)
};
