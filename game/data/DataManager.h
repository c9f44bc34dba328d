#pragma once

#include <memory>
#include <vector>

#include "engine/object/Singleton.h"

class DataAchievement;
class DataChapter;
class DataChefRace;
class DataCommon;
class DataCurrency;
class DataDailyQuest;
class DataDecorate;
class DataDownLoad;
class DataEventPopup;
class DataFailurePack;
class DataFashion;
class DataGoldenTicket;
class DataHeartEvent;
class DataItemBase;
class DataMap;
class DataMiniGame;
class DataOcean;
class DataPhotoAlbum;
class DataRegion;
class DataStarterPack;
class DataTeamQuest;
class DataTutorial;
class DataUpgrade;

// Owns everything that is saved of the player. Include the header of an item to use it:
//
//   DataManager::Get().common.SetLevelPlayCount(3);
//   DataManager::Get().GetDataMap(5).StarGift();
class DataManager : public SingletonPersistent<DataManager> {
  struct Items;
  std::unique_ptr<Items> items_;

 public:
  DataManager();
  ~DataManager() override;
  static DataManager& Get() { return Instance(); }

  DataMiniGame& minigame;
  DataCurrency& currency;
  DataAchievement& achievement;
  DataDownLoad& download;
  DataCommon& common;
  DataDailyQuest& dailyQuest;
  DataTutorial& tutorial;
  DataStarterPack& starterPack;
  DataEventPopup& evtPopup;
  DataFashion& fashion;
  DataHeartEvent& worldTour;
  DataHeartEvent& tulip;
  DataChapter& chapter;
  DataOcean& ocean;
  DataPhotoAlbum& photo;
  DataGoldenTicket& goldenTicket;
  DataFailurePack& failurePack;
  DataChefRace& chefRace;
  DataTeamQuest& teamQuest;

  // What the sync pushes and reloads, in its order.
  const std::vector<DataItemBase*> listDataItem;

  // Made on first request. They live as long as this manager.
  DataMap& GetDataMap(int id);
  DataDecorate& GetDataDeco(int id);
  DataRegion& GetDataRegion(int regionId);
  DataUpgrade& GetDataUpgrade(int hotelId);

  int GetHotelLevel(int hotelId) { return GetLevel(hotelId); }
  int GetLevel(int mapId);
  void SetLevel(int mapId, int level);
  bool IsUnLock(int mapId);
  void SetUnLock(int mapId, int unlock);
  void CountUpgradeMade(int mapId);

  // Bare balances. CurrencyManager changes them with all that belongs to a change.
  int GetGem();
  void SetGem(int num);
  void AddGem(int num);
  void CostGem(int num);
  int GetCoin(int regionId);
  void SetCoin(int regionId, int num);
  void AddCoin(int regionId, int num);
  void CostCoin(int regionId, int num);

  // After the saved settings were written past the items.
  void ReloadAll();
  void ResetDictDataHotel();

  // A developer's aid: logs the categories of a saved game that lies as "cate.json" in the packed content.
  static void ExportCateJson();
};
