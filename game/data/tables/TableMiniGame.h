/*
 * Holds the config of the mini-games: which there are, their boosters and the shop that takes
 * rubies. The first two tables are bare lists and name their list through Content. The shop has a
 * ratio beside its list, so it names its members through FIELDS instead.
 */
#pragma once

#include <string>
#include <vector>

#include "game/core/download/ModelDownload.h"
#include "game/data/BoostType.h"
#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"

// A mini-game and where its files are.
struct MiniGameModel {
  int game_id = 0;
  int is_coming_soon = 0;
  std::string game_name;
  std::string local_path;
  std::string download_path;
  ModelDownload bundle_download;
  FIELDS(MiniGameModel, game_id, is_coming_soon, game_name, local_path, download_path, bundle_download)
};

struct TableMiniGame : ConfigTable<TableMiniGame> {
  static constexpr const char* FILE_NAME = "table_mini_game.json";
  std::vector<MiniGameModel> config;
  auto& Content() { return config; }
};

struct MiniGameBoostData {
  // Empty braces give the enum's zero value, so a row made in code needs its type set before it
  // can be told from others.
  BoostType type{};
  std::string name;
  std::string des;
  std::string img;
  int cost = 0;
  int quantity = 0;
  // Starts at 1, while cost and quantity start at 0.
  int quantity_ads = 1;
  FIELDS(MiniGameBoostData, type, name, des, img, cost, quantity, quantity_ads)
};

struct TableMiniGameBooster : ConfigTable<TableMiniGameBooster> {
  static constexpr const char* FILE_NAME = "table_minigame_booster.json";
  std::vector<MiniGameBoostData> datas;
  auto& Content() { return datas; }

  // Points to a const row, so callers can read a booster but not change the table through it.
  const MiniGameBoostData* GetMiniGameBoostData(BoostType type) const;
};

// What rubies buy.
struct ShopMiniGameModel {
  RewardType type{};
  int number = 0;
  int cost = 0;
  std::string key_name;
  FIELDS(ShopMiniGameModel, type, number, cost, key_name)
};

struct TableShopMiniGame : ConfigTable<TableShopMiniGame> {
  static constexpr const char* FILE_NAME = "table_shop_mini_game.json";
  int convert_ratio = 0;
  std::vector<ShopMiniGameModel> shop_data;
  FIELDS(TableShopMiniGame, convert_ratio, shop_data)
};
