// What follows from the tables as soon as they are there.
#include "game/core/AtStart.h"
#include "game/data/tables/TableAdRewards.h"
#include "game/data/tables/TableAudio.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableSocial.h"
#include "game/data/tables/TableStageEvents.h"
#include "game/data/tables/TableWheels.h"
#include "game/events/leaderboard/chef_race/ChefRaceManager.h"
#include "game/events/stages/ocean/OceanManager.h"
#include "game/events/stages/ticket/GoldenTicketManager.h"
#include "game/events/stages/tours/EventTulipAPIManager.h"
#include "game/events/stages/tours/EventWTManagers.h"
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

// Gives the freshly loaded tables to the managers that work from them. The lambda is set at start
// as TableManager::handOver, so nothing in it runs until the table manager calls it with itself as
// argument. Audio, loyalty, world tour and tulip data come from the static Get or InForce of their
// own table types; the rest is taken from the fields of the passed manager. Each manager gets its
// table through a setter or a static member.
AT_START(TableManager::handOver = [](TableManager& tables) {
  AudioManager::Instance().list_audio_loop = TableAudio::Get().audio_loop;
  AudioManager::Instance().list_music = TableAudio::Get().music;
  // Takes no table from here: it only has the adverts check for a new day at this point of the
  // start.
  WatchAdsManager::CheckResetNewDay();
  // InForce rather than Get, as for the two tours below.
  LoyaltyController::Instance().SetDB(TableLoyalty::InForce());
  EventWT::EventManagers::SetData(TableWorldTour::InForce());
  EventTulip::APIManager::SetData(TableEventTulip::InForce());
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
  // Reaches into the table, so tableSocial must be set by now; the line above merely passes it on.
  Social::TeamQuestManager::quests = tables.tableSocial->questItems;
});
