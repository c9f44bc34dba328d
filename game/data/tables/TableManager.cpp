#include "game/data/tables/TableManager.h"

#include "engine/data/Log.h"
#include "game/core/device/AudioManager.h"
#include "game/data/DataDownLoad.h"
#include "game/data/DataManager.h"
#include "game/data/tables/AdsConfig.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableAudio.h"
#include "game/data/tables/TableBase.h"
#include "game/data/tables/TableMap.h"
#include "game/data/tables/TableSocial.h"
#include "game/events/leaderboard/chef_race/ChefRaceManager.h"
#include "game/events/stages/ocean/OceanManager.h"
#include "game/events/stages/ticket/GoldenTicketManager.h"
#include "game/events/stages/tours/EventTulipAPIManager.h"
#include "game/events/stages/tours/EventWTManagers.h"
#include "game/gameplay/APIManager.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/goals/happiness/DailyHappinessManager.h"
#include "game/map/StarGiftManager.h"
#include "game/monetisation/adverts/WatchAdsManager.h"
#include "game/monetisation/offers/BackPackManager.h"
#include "game/monetisation/offers/FailurePackManager.h"
#include "game/monetisation/offers/StarterPackManager.h"
#include "game/monetisation/wheels/LoyaltyController.h"
#include "game/social/SocialManager.h"
#include "game/social/TeamQuestManager.h"

template <class Visit>
static void ForEachTable(TableManager& tables, Visit visit) {
#define TABLE(Type, name) visit(tables.name);
#define EXTRA_TABLE(Type, name)
#include "game/data/tables/Tables.inc"
#undef TABLE
#undef EXTRA_TABLE
}
template <class Visit>
static void ForEachExtraTable(TableManager& tables, Visit visit) {
#define TABLE(Type, name)
#define EXTRA_TABLE(Type, name) visit(tables.name);
#include "game/data/tables/Tables.inc"
#undef TABLE
#undef EXTRA_TABLE
}

// What follows from a table at once.
template <class Table>
static void OnLoaded(const std::shared_ptr<Table>&) {}
static void OnLoaded(const std::shared_ptr<TableAudio>& table) {
  AudioManager::Instance().list_audio_loop = table->audio_loop;
  AudioManager::Instance().list_music = table->music;
}
static void OnLoaded(const std::shared_ptr<TableMap>& table) { RestDataManager::Init(table->datas); }
static void OnLoaded(const std::shared_ptr<TableWatchAds>&) { WatchAdsManager::CheckResetNewDay(); }
static void OnLoaded(const std::shared_ptr<TableLoyalty>& table) {
  LoyaltyController::Instance().SetDB(table);
}
static void OnLoaded(const std::shared_ptr<TableWorldTour>& table) { EventWT::EventManagers::SetData(table); }
static void OnLoaded(const std::shared_ptr<TableEventTulip>& table) {
  EventTulip::APIManager::SetData(table);
}

// The managers that keep a table of their own.
static void HandOver(TableManager& tables) {
  RestDataManager::SetUnlockHotel1();
  AchievementManager::SetDataBaseAchievement(tables.tableAchievement);
  DailyQuestManager::SetData(tables.tableDailyQuest);
  FailurePackManager::tableConfigs = tables.tableFailurePack;
  StarterPackManager::tableConfigs = tables.tableStarterPackConfig;
  StarGiftManager::SetStarGiftDict(tables.tableStarGift);
  BackPackManager::SetConvertDataConfigs(tables.tableBackPack);
  EventOcean::OceanManager::SetData(tables.tableOcean);
  GoldenTicket::GoldenTicketManager::TableConfigs = tables.tableGoldenTicket;
  DailyHappiness::DailyHappinessManager::TableConfigs = tables.tableDailyHappiness;
  EventChefRace::ChefRaceManager::TableConfigs = tables.tableChefRace;
  Social::SocialManager::TableConfigs = tables.tableSocial;
  Social::TeamQuestManager::quests = tables.tableSocial->questItems;
}

TableManager::TableManager() : tableAds(std::make_shared<TableAds>()) {
  auto make = []<class Table>(std::shared_ptr<Table>& table) { table = ConfigTable<Table>::Make(); };
  ForEachTable(*this, make);
  ForEachExtraTable(*this, make);
}

bool TableManager::Init() {
  bool isNewer = DataManager::Get().download.GetInt("game_config") > GamePlay::APIManager::BuiltInVersion;
  if (isNewer) {
    try {
      LoadConfig();
      return IS_INIT = true;
    } catch (const std::exception& error) {
      Log::Error(std::string("msg : ") + error.what());
    }
  }
  try {
    LoadLocalConfig();
  } catch (const std::exception& error) {
    Log::Error(std::string("built-in table: ") + error.what());
    return false;
  }
  if (!isNewer) IS_INIT = true;
  return true;
}

void TableManager::LoadConfig() {
  auto load = []<class Table>(std::shared_ptr<Table>& table) {
    table = ConfigTable<Table>::LoadConfig();
    OnLoaded(table);
  };
  auto loadIfThere = [&]<class Table>(std::shared_ptr<Table>& table) {
    if (ConfigTable<Table>::HasRemoteFile()) return load(table);
    table = ConfigTable<Table>::LoadLocalConfig();
    OnLoaded(table);
  };
  ForEachTable(*this, load);
  ForEachExtraTable(*this, loadIfThere);
  HandOver(*this);
}

void TableManager::LoadLocalConfig() {
  auto load = []<class Table>(std::shared_ptr<Table>& table) {
    table = ConfigTable<Table>::LoadLocalConfig();
    OnLoaded(table);
  };
  ForEachTable(*this, load);
  ForEachExtraTable(*this, load);
  HandOver(*this);
}
