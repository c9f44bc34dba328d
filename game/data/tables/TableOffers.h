/*
 * Describes the packs that are sold for a limited time or under certain conditions. Kinds that are
 * alike share a plain base struct with the common members, and each concrete table adds
 * ConfigTable and a file name of its own. The plain bases belong to no file and cannot be loaded
 * by themselves. Other tables stand alone, either as an object with named members or, for the
 * tulip packs, as a bare list.
 */
#pragma once

#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"
#include "game/data/tables/UnlockData.h"

// Packs that are offered for a while. Sales are percentages, times are seconds.

// The beginner's pack and the special offer come up in the same way.
struct TableTimedPack {
  int sale = 50;
  std::string product_id;
  std::vector<GameRewardItem> reward;
  float price = 0;
  UnlockData unlock_at;
  int count_down = 0;
  // Two hours.
  int auto_popup_interval = 7200;
  // One day.
  int time_reshow = 86400;
  FIELDS(TableTimedPack, sale, product_id, reward, price, unlock_at, count_down, auto_popup_interval,
         time_reshow)
};
// The members come from TableTimedPack, the loading from ConfigTable. As ConfigTable is given this
// very type, the beginner's pack and the special offer are kept as separate tables.
struct TableBeginnerPack : TableTimedPack, ConfigTable<TableBeginnerPack> {
  static constexpr const char* FILE_NAME = "table_beginner_pack.json";
};
struct TableSpecialOffer : TableTimedPack, ConfigTable<TableSpecialOffer> {
  static constexpr const char* FILE_NAME = "table_special_offer.json";
  std::string text_all_boosts;
  FIELDS(TableSpecialOffer, text_all_boosts)
};

// A starter pack for one restaurant, with a product, price and sale of its own.
struct StarterPackData {
  int region = 0;
  int restId = 0;
  std::string productId;
  float price = 0;
  int sale = 0;
  std::vector<GameRewardItem> rewards;
  FIELDS(StarterPackData, region, restId, productId, price, sale, rewards)
};

// The three starter packs are alike and follow each other.
struct TableStarterPack {
  // Price and sale exist here and in each row of configs, with different defaults: the sale is 65
  // here and 0 in a row. Code that reads one must be clear which of the two it means.
  float price = 0;
  int sale = 65;
  // One hour.
  int countdown = 3600;
  std::vector<StarterPackData> configs;
  int version = 0;
  FIELDS(TableStarterPack, price, sale, countdown, configs, version)
};
struct TableStarterPackWelcome : TableStarterPack, ConfigTable<TableStarterPackWelcome> {
  static constexpr const char* FILE_NAME = "table_starterpack_welcome.json";
};
struct TableStarterPackSuper : TableStarterPack, ConfigTable<TableStarterPackSuper> {
  static constexpr const char* FILE_NAME = "table_starterpack_super.json";
};
struct TableStarterPackMega : TableStarterPack, ConfigTable<TableStarterPackMega> {
  static constexpr const char* FILE_NAME = "table_starterpack_mega.json";
};

// Kept apart from the three pack tables, because these unlock conditions stand in a file of their
// own.
struct TableStarterPackConfig : ConfigTable<TableStarterPackConfig> {
  static constexpr const char* FILE_NAME = "table_starterpack_config.json";
  std::vector<UnlockData> unlockConfig;
  FIELDS(TableStarterPackConfig, unlockConfig)
};

// A pack offered after lost levels, by the reason of the loss.
struct FailurePackData {
  int pack_id = 0;
  // A plain int, so a change to the numbers of that enum changes which losses the rows in the file
  // stand for.
  int failReason = 0;  // GamePreviousState
  int lose_time = 0;
  int gem_from = 0;
  int gem_to = 0;
  int time_count_down = 0;
  std::vector<int> ignore_pack;
  std::string iap_product_id;
  // A pack can carry a price in gems and one in money; the product id above belongs to the latter.
  int price_gem = 0;
  float price_iap = 0;
  // Text here, while the other packs hold their sale as an int, so it cannot be compared or
  // reckoned with directly.
  std::string sale;
  std::vector<GameRewardItem> reward;
  FIELDS(FailurePackData, pack_id, failReason, lose_time, gem_from, gem_to, time_count_down, ignore_pack,
         iap_product_id, price_gem, price_iap, sale, reward)
};

struct TableStarterPackFailure : ConfigTable<TableStarterPackFailure> {
  static constexpr const char* FILE_NAME = "table_starterpack_failure.json";
  std::vector<int> excludedRes;
  std::vector<FailurePackData> datas;
  FIELDS(TableStarterPackFailure, excludedRes, datas)
};

// A pack that goes on giving for days.
struct VipPackData {
  int id = 0;
  std::string name;
  int total_claim = 0;
  int time_end = 0;
  // Starts at -1 and not at 0, which would be a valid number of seconds.
  int time_next_claim = -1;
  std::vector<GameRewardItem> instant_reward;
  std::vector<GameRewardItem> daily_reward;
  std::vector<GameRewardItem> total_reward;
  std::string product_id;
  int sale = 0;
  float price = 0;
  FIELDS(VipPackData, id, name, total_claim, time_end, time_next_claim, instant_reward, daily_reward,
         total_reward, product_id, sale, price)
};

struct TableVipPack : ConfigTable<TableVipPack> {
  static constexpr const char* FILE_NAME = "table_vip_pack.json";
  UnlockData unlock_at;
  // Two named members and not a list: a third pack would need a member and an entry in FIELDS.
  VipPackData vipPack1;
  VipPackData vipPack2;
  FIELDS(TableVipPack, unlock_at, vipPack1, vipPack2)
};

struct TableEasterDay : ConfigTable<TableEasterDay> {
  static constexpr const char* FILE_NAME = "table_easter_day.json";
  int enable = 1;
  int sale = 65;
  // Start and end are text, unlike the times in seconds of the other packs, and need parsing
  // before they are compared.
  std::string time_start;
  std::string time_end;
  std::string product_id;
  float price = 0;
  UnlockData unlock;
  std::vector<GameRewardItem> reward;
  FIELDS(TableEasterDay, enable, sale, time_start, time_end, product_id, price, unlock, reward)
};

struct TulipPackData {
  int id = 0;
  int sale = 0;
  std::vector<GameRewardItem> reward;
  float product_price = 0;
  std::string product_id;
  FIELDS(TulipPackData, id, sale, reward, product_price, product_id)
};

struct TableTulipPack : ConfigTable<TableTulipPack> {
  static constexpr const char* FILE_NAME = "table_tulip_pack.json";
  std::vector<TulipPackData> configs;
  auto& Content() { return configs; }
  // Stops at the first bad pack, so the list holds one sentence at most. With sales of 50, 100 and
  // -1 only the second pack is named; the third shows up once that one is corrected. An empty
  // table has no mistakes.
  std::vector<std::string> Mistakes() const {
    for (const TulipPackData& pack : configs)
      if (pack.sale < 0 || pack.sale > 99) return {"pack " + std::to_string(pack.id) + ": a sale is 0 to 99"};
    return {};
  }
};
