#include "game/data/tables/TableManager.h"

#include <map>
#include <string_view>

#include "engine/data/Log.h"
#include "game/data/DataDownLoad.h"
#include "game/data/DataManager.h"
#include "game/data/tables/AdsConfig.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableAdRewards.h"
#include "game/data/tables/TableAudio.h"
#include "game/data/tables/TableMap.h"
#include "game/data/tables/TableSocial.h"
#include "game/data/tables/TableStageEvents.h"
#include "game/data/tables/TableWheels.h"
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
#include "game/ui/resources/AudioManager.h"

// What follows from a table as soon as it is there.
static const std::map<std::string_view, void (*)()> kThen{
    {TableAudio::FILE_NAME,
     [] {
       AudioManager::Instance().list_audio_loop = TableAudio::Get().audio_loop;
       AudioManager::Instance().list_music = TableAudio::Get().music;
     }},
    {TableMap::FILE_NAME, [] { RestDataManager::Init(TableMap::Get().datas); }},
    {TableWatchAds::FILE_NAME, &WatchAdsManager::CheckResetNewDay},
    {TableLoyalty::FILE_NAME, [] { LoyaltyController::Instance().SetDB(TableLoyalty::InForce()); }},
    {TableWorldTour::FILE_NAME, [] { EventWT::EventManagers::SetData(TableWorldTour::InForce()); }},
    {TableEventTulip::FILE_NAME, [] { EventTulip::APIManager::SetData(TableEventTulip::InForce()); }},
};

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
  for (const TableKind& table : TableBase::All()) table.reset();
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

static void Load(const TableKind& table, const Json& json) {
  table.load(json);
  if (auto then = kThen.find(table.file); then != kThen.end()) then->second();
}

void TableManager::LoadConfig() {
  for (const TableKind& table : TableBase::All()) {
    bool isDownloaded = table.isInEachDownload || TableBase::HasRemoteFile(table.file);
    Load(table, isDownloaded ? TableBase::ReadRemote(table.file) : TableBase::ReadLocal(table.file));
  }
  HandOver(*this);
}

void TableManager::LoadLocalConfig() {
  for (const TableKind& table : TableBase::All()) Load(table, TableBase::ReadLocal(table.file));
  HandOver(*this);
}
