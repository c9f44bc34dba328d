/*
 * Holds the tables about adverts and what is given for or instead of them: bubble rewards, the
 * watching track, packs without adverts, free gems and small tasks. Each table reads its own file.
 * Those with a FIELDS list take named values from it, while TableBubbleAds and TableHappiness hand
 * the file's whole content to one member through Content().
 */
#pragma once

#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"
#include "game/data/tables/UnlockData.h"

// The reward sets of the advert bubble on the map; one is drawn.
struct TableBubbleAds : ConfigTable<TableBubbleAds> {
  static constexpr const char* FILE_NAME = "table_bubble_ads.json";
  // Each inner list is one complete set, whose items are given together.
  std::vector<std::vector<GameRewardItem>> rewards;
  auto& Content() { return rewards; }
};

// The track of rewards for watching adverts.
struct WatchAdsData {
  int id = 0;
  int type = 0;
  std::string progress_number;
  std::vector<GameRewardItem> reward;
  int is_big = 0;
  FIELDS(WatchAdsData, id, type, progress_number, reward, is_big)
};

// The numbers here are defaults that stand until the file is loaded. Both tracks use the same
// record, so a field added to WatchAdsData serves them both.
struct TableWatchAds : ConfigTable<TableWatchAds> {
  static constexpr const char* FILE_NAME = "table_watch_ads.json";
  int cool_down_reset = 86400;
  int cool_down_watch = 600;
  int cool_down_watch_count = 5;
  int watch_ads_total = 20;
  std::vector<WatchAdsData> configNormal;
  std::vector<WatchAdsData> configRandom;
  FIELDS(TableWatchAds, cool_down_reset, cool_down_watch, cool_down_watch_count, watch_ads_total,
         configNormal, configRandom)
};

// Packs that switch the adverts off.
struct TableNoAds : ConfigTable<TableNoAds> {
  // The two packs are told apart by the ending of the field name, not by a list; a third would
  // need its own members and its own entries in FIELDS.
  static constexpr const char* FILE_NAME = "table_no_ads.json";
  std::string product_id_pack1;
  std::string product_id_pack2;
  float price_pack1 = 0;
  float price_pack2 = 0;
  std::vector<GameRewardItem> reward_pack1;
  std::vector<GameRewardItem> reward_pack2;
  int count_down = 0;
  UnlockData unlock_at;
  int auto_pop_win_count = 0;
  int auto_pop_level_next_map = 0;
  int sale = 0;
  FIELDS(TableNoAds, product_id_pack1, product_id_pack2, price_pack1, price_pack2, reward_pack1, reward_pack2,
         count_down, unlock_at, auto_pop_win_count, auto_pop_level_next_map, sale)
};

// The gems that the shop gives away now and then.
struct TableFreeGem : ConfigTable<TableFreeGem> {
  static constexpr const char* FILE_NAME = "table_free_gem.json";
  int cooldown = 0;
  std::vector<GameRewardItem> reward;
  FIELDS(TableFreeGem, cooldown, reward)
};

// timer is the value of a fresh task, as task_type{} picks the first name.
enum class HappinessTaskType { timer, read_text, fill_text };

// Small friendly tasks that stand in for an advert.
struct HappinessTaskData {
  int task_id = 0;
  HappinessTaskType task_type{};
  int time = 0;
  FIELDS(HappinessTaskData, task_id, task_type, time)
};

struct HappinessConfig {
  std::vector<HappinessTaskData> tasks;
  int limit = 5;
  int duration = 0;
  FIELDS(HappinessConfig, tasks, limit, duration)
};

// The fields sit one level down, in HappinessConfig, so that is where a new setting belongs.
struct TableHappiness : ConfigTable<TableHappiness> {
  static constexpr const char* FILE_NAME = "table_happiness.json";
  HappinessConfig configs;
  auto& Content() { return configs; }

  const HappinessTaskData* getRandomTask() const;
};
