/*
 * Creates the saved items and hands them out through one manager. Fixed items live in Items and
 * are reached by references, registered ones are appended behind them, and maps, decorations and
 * regions are created when their number is first asked for. Levels, locks, gems and coins all pass
 * through to the currency item. After saved settings were replaced from outside, ReloadAll brings
 * the existing objects up to date without changing their addresses.
 */
#include "game/data/DataManager.h"

#include <map>

#include "engine/app/App.h"
#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "game/core/OfDevice.h"
#include "game/data/DataAchievement.h"
#include "game/data/DataChapter.h"
#include "game/data/DataChefRace.h"
#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataDailyQuest.h"
#include "game/data/DataDecorate.h"
#include "game/data/DataDownLoad.h"
#include "game/data/DataEventPopup.h"
#include "game/data/DataFailurePack.h"
#include "game/data/DataFashion.h"
#include "game/data/DataGoldenTicket.h"
#include "game/data/DataHeartEvent.h"
#include "game/data/DataKeyConst.h"
#include "game/data/DataMap.h"
#include "game/data/DataMiniGame.h"
#include "game/data/DataOcean.h"
#include "game/data/DataPhotoAlbum.h"
#include "game/data/DataRegion.h"
#include "game/data/DataStarterPack.h"
#include "game/data/DataTeamQuest.h"
#include "game/data/DataTutorial.h"
#include "game/data/SavedItem.h"
#include "game/data/tables/TableGlobal.h"

template <class Item>
using ItemsById = std::map<int, std::unique_ptr<Item>>;

// Defined here so that the header gets by with forward declarations. The public references of
// DataManager point into this object, so it must neither move nor be replaced while the manager
// lives.
struct DataManager::Items {
  DataMiniGame minigame{"minigame"};
  DataCurrency currency{"cr"};
  DataAchievement achievement{"achi"};
  DataDownLoad download{"dl"};
  OF_DEVICE("dl_i", "dl_f", "dl_s");
  DataCommon common{"common"};
  DataDailyQuest dailyQuest{"daily_quest"};
  DataTutorial tutorial{"tutorial"};
  DataStarterPack starterPack{"starter_pack"};
  DataEventPopup evtPopup{"evt_popup"};
  DataFashion fashion{"fashion"};
  DataHeartEvent worldTour{"world_tour", &TableGlobal::heartMax};
  DataHeartEvent tulip{"tulip", &TableGlobal::heartMaxTulip};
  DataChapter chapter{"chapter"};
  DataOcean ocean{"ocean"};
  DataPhotoAlbum photo{"photo"};
  DataGoldenTicket goldenTicket{"gt"};
  DataFailurePack failurePack{"flp"};
  DataChefRace chefRace{"mr"};
  DataTeamQuest teamQuest{"team_quest"};

  std::vector<std::unique_ptr<DataItemBase>> byThemselves = SavedItems::MakeAll();

  ItemsById<DataMap> hotels;
  ItemsById<DataDecorate> decorates;
  ItemsById<DataRegion> regions;

  // Leaves out download, evtPopup and chapter, so whatever walks listDataItem passes them by. The
  // registered items must stay last and in the order of their registration, because SavedItems::At
  // finds them by counting back from the end.
  std::vector<DataItemBase*> List() {
    std::vector<DataItemBase*> list{
        &currency, &achievement, &common, &dailyQuest, &tutorial,     &starterPack, &fashion,  &worldTour,
        &tulip,    &minigame,    &ocean,  &photo,      &goldenTicket, &failurePack, &chefRace, &teamQuest};
    for (const auto& item : byThemselves) list.push_back(item.get());
    return list;
  }
};

// items_ is declared before the references and the list in the header, and members are initialised
// in that order. Moving it below them would bind the references through an empty pointer.
DataManager::DataManager()
    : items_(std::make_unique<Items>()),
      minigame(items_->minigame),
      currency(items_->currency),
      achievement(items_->achievement),
      download(items_->download),
      common(items_->common),
      dailyQuest(items_->dailyQuest),
      tutorial(items_->tutorial),
      starterPack(items_->starterPack),
      evtPopup(items_->evtPopup),
      fashion(items_->fashion),
      worldTour(items_->worldTour),
      tulip(items_->tulip),
      chapter(items_->chapter),
      ocean(items_->ocean),
      photo(items_->photo),
      goldenTicket(items_->goldenTicket),
      failurePack(items_->failurePack),
      chefRace(items_->chefRace),
      teamQuest(items_->teamQuest),
      listDataItem(items_->List()) {}
// Must stand where Items is complete, because unique_ptr deletes it here.
DataManager::~DataManager() = default;

// --- the parts that stand by themselves

// Made on first use: what is registered may be initialised before this file.
static std::vector<SavedItems::Make>& Makers() {
  static std::vector<SavedItems::Make> makers;
  return makers;
}

// Returns the number to pass to At. Registration has to be finished before DataManager is
// constructed: MakeAll runs once, and At relies on the count of makers matching the tail of the
// list.
size_t SavedItems::Add(Make make) {
  Makers().push_back(make);
  return Makers().size() - 1;
}

std::vector<std::unique_ptr<DataItemBase>> SavedItems::MakeAll() {
  std::vector<std::unique_ptr<DataItemBase>> items;
  for (Make make : Makers()) items.push_back(make());
  return items;
}

DataItemBase& SavedItems::At(size_t number) {
  const auto& list = DataManager::Get().listDataItem;  // which ends with them
  // With 16 fixed items and 3 registered ones the list holds 19, so number 0 gives index 19 - 3 +
  // 0 = 16, the first registered item.
  return *list[list.size() - Makers().size() + number];
}

// --- the parts by number

template <class Item>
static Item& MadeOnce(ItemsById<Item>& items, int id) {
  // Indexing the map inserts an empty pointer for a new id, which the next line fills. The object
  // sits behind its own pointer, so references given out earlier stay valid as more ids are added.
  auto& item = items[id];
  if (!item) item = std::make_unique<Item>(id);
  return *item;
}
DataMap& DataManager::GetDataMap(int id) { return MadeOnce(items_->hotels, id); }
DataDecorate& DataManager::GetDataDeco(int id) { return MadeOnce(items_->decorates, id); }
DataRegion& DataManager::GetDataRegion(int regionId) { return MadeOnce(items_->regions, regionId); }
// Creates the whole map item if needed, since the upgrades are a member of it.
DataUpgrade& DataManager::GetDataUpgrade(int hotelId) { return GetDataMap(hotelId).upgrade; }

int DataManager::GetLevel(int mapId) { return currency.GetLevelMap(mapId); }
void DataManager::SetLevel(int mapId, int level) { currency.SetLevelMap(mapId, level); }
bool DataManager::IsUnLock(int mapId) { return currency.IsUnLock(mapId); }
void DataManager::SetUnLock(int mapId, int unlock) { currency.SetUnLock(mapId, unlock); }
void DataManager::CountUpgradeMade(int mapId) {
  // One counter for each map within currency: map 5 counts under "up5".
  currency.AddInt(DataKeyConst::KEY_UPGRADE + std::to_string(mapId), 1);
}

int DataManager::GetGem() { return currency.Gems(); }
void DataManager::SetGem(int num) { currency.SetGems(num); }
void DataManager::AddGem(int num) { SetGem(Sum(GetGem(), num)); }
void DataManager::CostGem(int num) { SetGem(Difference(GetGem(), num)); }

// Every coin access builds its key here, so region 3 is read and written under "c3".
static std::string CoinKey(int regionId) { return DataKeyConst::KEY_COIN + std::to_string(regionId); }
int DataManager::GetCoin(int regionId) { return currency.GetInt(CoinKey(regionId)); }
void DataManager::SetCoin(int regionId, int num) { currency.SetInt(CoinKey(regionId), num); }
void DataManager::AddCoin(int regionId, int num) { SetCoin(regionId, Sum(GetCoin(regionId), num)); }
void DataManager::CostCoin(int regionId, int num) { SetCoin(regionId, Difference(GetCoin(regionId), num)); }

// Items by id are emptied, not destroyed: whoever holds one at this moment goes on with the new values.
void DataManager::ReloadAll() {
  for (DataItemBase* item : listDataItem) item->LoadAll();
  // These two are missing from listDataItem and need their own calls.
  evtPopup.LoadAll();
  chapter.LoadAll();
  ResetDictDataHotel();
  // Regions are not covered by ResetDictDataHotel, which empties only hotels and decorations.
  for (auto& [id, region] : items_->regions) region->Reset();
}
void DataManager::ResetDictDataHotel() {
  for (auto& [id, map] : items_->hotels) {
    map->Reset();
    // The upgrades are an item with a key of their own, so they are reset beside their map.
    map->upgrade.Reset();
  }
  for (auto& [id, decorate] : items_->decorates) decorate->Reset();
}

void DataManager::ExportCateJson() {
  auto text = Files::Read(App::Settings().content + "/cate.json");
  // Without the file there is nothing to parse, so it stops after the message.
  if (!text) return Log::Error("cate.json is missing");
  Json save = Json::Parse(*text);
  std::string names;
  for (const auto& [name, value] : save.Members()) names += name + "\n";
  Log::Error(names);
}
