#pragma once

#include <string>
#include <vector>

#include "game/data/BoostType.h"
#include "game/data/tables/TableBase.h"

// A booster: when it opens, how it looks and what it costs.
struct BoostData {
  BoostType type{};
  std::string name;
  std::string des;
  int unlockAtLvl = 0;
  int regionId = 0;
  int restId = 0;
  std::string img;
  std::string img_lock;
  std::string img_quantity;
  int cost = 0;  // in the level-goal popup
  int quantity = 0;
  int cost_shop = 0;
  int quantity_shop = 0;
  FIELDS(BoostData, type, name, des, unlockAtLvl, regionId, restId, img, img_lock, img_quantity, cost,
         quantity, cost_shop, quantity_shop)
};

struct TableBooster : ConfigTable<TableBooster> {
  static constexpr const char* FILE_NAME = "table_booster.json";
  std::vector<BoostData> datas;
  auto& Content() { return datas; }

  const BoostData* GetBoostData(BoostType type) const;
};

// The two boosters to recommend for a kind of level.
struct RecommendBoostData {
  std::string mode_type;
  int no_fired = 0;
  int no_trash = 0;
  int no_cus_leave = 0;
  int num_condition = 0;
  BoostType boost_1{};
  BoostType boost_2{};
  FIELDS(RecommendBoostData, mode_type, no_fired, no_trash, no_cus_leave, num_condition, boost_1, boost_2)
};

struct TableRecommendBoost : ConfigTable<TableRecommendBoost> {
  static constexpr const char* FILE_NAME = "table_recommend_boost.json";
  std::vector<RecommendBoostData> configs;
  auto& Content() { return configs; }
};
