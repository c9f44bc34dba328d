#pragma once

#include <string>
#include <vector>

#include "engine/data/OrderedMap.h"
#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"

// One gift of a restaurant's star box and the stars that open it.
struct StarGiftData {
  int stage = 0;
  int gift_id = 0;
  int require_star = 0;
  int star_endless = 0;
  std::vector<GameRewardItem> reward;
  FIELDS(StarGiftData, stage, gift_id, require_star, star_endless, reward)
};

struct StarGiftPerRest {
  int is_endless = 0;
  std::vector<StarGiftData> star_gift_data;
  FIELDS(StarGiftPerRest, is_endless, star_gift_data)
};

struct TableStarGift : ConfigTable<TableStarGift> {
  static constexpr const char* FILE_NAME = "table_star_gift.json";
  std::vector<GameRewardItem> random_rewards;
  OrderedMap<std::string, StarGiftPerRest>
      star_gift_dict;  // by "rest" and the id; "rest_all" for those without a key
  FIELDS(TableStarGift, random_rewards, star_gift_dict)
};

struct StarRewardModel {
  int num_star = 0;
  GameRewardItem reward;
  FIELDS(StarRewardModel, num_star, reward)
};

struct TableStarReward : ConfigTable<TableStarReward> {
  static constexpr const char* FILE_NAME = "table_star_reward.json";
  std::vector<StarRewardModel> listStarReward;
  auto& Content() { return listStarReward; }
};
