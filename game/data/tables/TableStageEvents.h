/*
 * Holds the settings of two events that are made of levels. The tulip event maps a number to a
 * span of levels with its reward, and the world tour maps a number to a pair of reward lists and a
 * text key to a list of numbers. Both tables name their members in FIELDS instead of handing out
 * one Content().
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/data/OrderedMap.h"
#include "game/core/download/ModelDownload.h"
#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"

namespace EventTulip {

// The row carries its own stage number besides the key it is stored under in stage_data.
struct StageData {
  int level_from = 0;
  int level_to = 0;
  int stage = 0;
  std::vector<GameRewardItem> reward;
  FIELDS(StageData, level_from, level_to, stage, reward)
};

}  // namespace EventTulip

// The tulip event: stages of levels of its own.
struct TableEventTulip : ConfigTable<TableEventTulip> {
  static constexpr const char* FILE_NAME = "table_event_tulip.json";
  int costGemNSC = 34;
  ModelDownload bundle_game_play;
  std::map<int, EventTulip::StageData> stage_data;
  FIELDS(TableEventTulip, costGemNSC, bundle_game_play, stage_data)
};

namespace EventWT {

// Two separate lists for one stage, so either can be empty without the other.
struct RewardStage {
  std::vector<GameRewardItem> reward_free;
  std::vector<GameRewardItem> reward_buy;
  FIELDS(RewardStage, reward_free, reward_buy)
};

}  // namespace EventWT

// The world tour: one level of each restaurant in turn.
struct TableWorldTour : ConfigTable<TableWorldTour> {
  static constexpr const char* FILE_NAME = "table_world_tour.json";
  int maxLevel = 6;
  int maxHotelId = 8;
  std::string productId;
  int price = 0;
  int sale = 0;
  // A std::map, so going through it visits the keys in ascending order, whatever order they were
  // added in.
  std::map<int, EventWT::RewardStage> reward_data;
  OrderedMap<std::string, std::vector<int>> dicLevelData;
  FIELDS(TableWorldTour, maxLevel, maxHotelId, productId, price, sale, reward_data, dicLevelData)
};
