#pragma once

#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"

// The products of the store and the loyalty cards that come with them.
struct TableIAP : ConfigTable<TableIAP> {
  struct IAPModel {
    std::string id;
    int type = 0;
    int loyalty_card_num = 0;
    FIELDS(IAPModel, id, type, loyalty_card_num)
  };
  static constexpr const char* FILE_NAME = "table_iap.json";
  std::vector<IAPModel> configs;
  auto& Content() { return configs; }
};

// A thing that the shop sells for money.
struct IAPItemData {
  int id = 0;
  std::string image;
  std::string image_small;
  int item_type = 0;
  std::vector<GameRewardItem> rewards;
  std::string productId;
  float price = 0;
  float hide = 0;
  std::string name = "IAP_NAME";
  FIELDS(IAPItemData, id, image, image_small, item_type, rewards, productId, price, hide, name)
};

struct TableIAPItem : ConfigTable<TableIAPItem> {
  static constexpr const char* FILE_NAME = "table_iap_item.json";
  std::vector<IAPItemData> configs;
  auto& Content() { return configs; }
};

// Which shop items to offer to a player who lacks so many gems.
struct IAPSmallData {
  int gem_need_from = 0;
  int gem_need_to = 0;
  std::vector<int> pack_recommend;
  FIELDS(IAPSmallData, gem_need_from, gem_need_to, pack_recommend)
};

struct TableIAPSmall : ConfigTable<TableIAPSmall> {
  static constexpr const char* FILE_NAME = "table_iap_small.json";
  std::vector<IAPSmallData> configs;
  IAPItemData default_pack;
  std::vector<std::string> Mistakes() const;
  FIELDS(TableIAPSmall, configs, default_pack)
};

// The same file in its older form, a bare list.
struct TableSmallItem : ConfigTable<TableSmallItem> {
  static constexpr const char* FILE_NAME = TableIAPSmall::FILE_NAME;
  std::vector<IAPSmallData> configs;
  auto& Content() { return configs; }
};

// A bundle of gems, coins and boosters in the shop.
struct BundleItemData {
  int id = 0;
  std::string name;
  std::string image;
  std::vector<GameRewardItem> rewards;
  float price = 0;
  int item_type = 0;
  std::string productId;
  int bundle_object = 0;
  int sprite_bg = 0;
  bool isShowStart = false;
  FIELDS(BundleItemData, id, name, image, rewards, price, item_type, productId, bundle_object, sprite_bg,
         isShowStart)
};

struct TableBundleItem : ConfigTable<TableBundleItem> {
  static constexpr const char* FILE_NAME = "table_bundle.json";
  std::vector<BundleItemData> configs;
  auto& Content() { return configs; }
};

struct IAPPack {
  FIELDS(IAPPack)
};

struct TableStore : ConfigTable<TableStore> {
  static constexpr const char* FILE_NAME = "table_store.json";
  std::vector<IAPPack> configs;
  auto& Content() { return configs; }
};
