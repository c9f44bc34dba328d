#include "game/data/tables/TableManager.h"

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "game/core/AudioManager.h"
#include "game/data/DataDownLoad.h"
#include "game/data/DataManager.h"
#include "game/data/tables/AdsConfig.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableAudio.h"
#include "game/data/tables/TableBase.h"
#include "game/data/tables/TableMap.h"
#include "game/data/tables/TableSocial.h"
#include "game/events/leaderboard/ChefRaceManager.h"
#include "game/events/stages/EventManagers.h"
#include "game/events/stages/EventTulipAPIManager.h"
#include "game/events/stages/GoldenTicketManager.h"
#include "game/events/stages/OceanManager.h"
#include "game/gameplay/APIManager.h"
#include "game/goals/AchievementManager.h"
#include "game/goals/DailyHappinessManager.h"
#include "game/goals/DailyQuestManager.h"
#include "game/map/StarGiftManager.h"
#include "game/monetisation/BackPackManager.h"
#include "game/monetisation/FailurePackManager.h"
#include "game/monetisation/LoyaltyController.h"
#include "game/monetisation/StarterPackManager.h"
#include "game/monetisation/WatchAdsManager.h"
#include "game/social/SocialManager.h"
#include "game/social/TeamQuestManager.h"

// Tables in the order of loading: the loyalty table needs the store's products and the global table before
// it.
template <class Visit>
static void ForEachTable(TableManager& tables, Visit visit) {
  visit(tables.tableBundleUi);
  visit(tables.tableBundleItem);
  visit(tables.tableIAPItem);
  visit(tables.tableIAP);
  visit(tables.tableAudio);
  visit(tables.tableBooster);
  visit(tables.tableGlobal);
  visit(tables.tableMap);
  visit(tables.tableIAPSmall);
  visit(tables.tableReplay);
  visit(tables.tableBundleGamePlay);
  visit(tables.tableDailyBonus);
  visit(tables.tableAchievement);
  visit(tables.tableTutorialMap);
  visit(tables.tableStarterPackWelcome);
  visit(tables.tableStarterPackSuper);
  visit(tables.tableStarterPackMega);
  visit(tables.tableStarterPackConfig);
  visit(tables.tableLanguage);
  visit(tables.tableEventTracking);
  visit(tables.tableWatchAds);
  visit(tables.tableStarGift);
  visit(tables.tableUserAvatar);
  visit(tables.tableDailyQuest);
  visit(tables.tablePiggyBank);
  visit(tables.tableUpdate);
  visit(tables.tableBeginnerPack);
  visit(tables.tableChat);
  visit(tables.tableEndless);
  visit(tables.tableBubbleAds);
  visit(tables.tableHappiness);
  visit(tables.tableGameplayData);
  visit(tables.tableRecommendBoost);
  visit(tables.tableCupcakeBakery);
  visit(tables.tableNoAds);
  visit(tables.tableFailurePack);
  visit(tables.tableBackPack);
  visit(tables.tableSpecialOffer);
  visit(tables.tableOcean);
  visit(tables.tablePhotoPuzzle);
  visit(tables.tableReplayEvent);
  visit(tables.tableGoldenTicket);
  visit(tables.tableFreeGem);
  visit(tables.tableDailyHappiness);
  visit(tables.tableLoyalty);
  visit(tables.tableChefRace);
  visit(tables.tableSocial);
}
// These are never part of a download on their own account, but one may bring them.
template <class Visit>
static void ForEachExtraTable(TableManager& tables, Visit visit) {
  visit(tables.tableDailyGift);
  visit(tables.tableStore);
  visit(tables.tableEasterDay);
  visit(tables.tableVipPack);
  visit(tables.tableBundleDeco);
  visit(tables.tableFashion);
  visit(tables.tableCountry);
  visit(tables.tableWorldTour);
  visit(tables.tableEventTulip);
  visit(tables.tableTulipPack);
  visit(tables.tableMiniGame);
  visit(tables.tableMiniGameBooster);
  visit(tables.tableShopMiniGame);
  visit(tables.tableChapter);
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
