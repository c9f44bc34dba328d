#include "game/core/EventManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/DataTutorial.h"
#include "game/data/GameUtils.h"
#include "game/data/Whereabouts.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/UnlockData.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/map/RestaurantUtils.h"
#include "game/map/TutorialMapManager.h"
#include "game/server/mail/HotelEmailData.h"
#include "game/start/GameEventManager.h"

static const std::vector<MapData>& Restaurants() { return TableMap::Get().datas; }
static int LevelOf(int restId) { return DataManager::Get().GetDataMap(restId).Level(); }

bool GameUtils::IsFeatureUnlocked(const UnlockData& data) {
  return RestIsUnlock(data.restId) && LevelOf(data.restId) >= data.level - 1;
}

bool GameUtils::IsFeatureUnlockedCompleteLevel(const UnlockData& data) {
  return RestIsUnlock(data.restId) && LevelOf(data.restId) >= data.level;
}

bool GameUtils::IsFeatureUnlockedV2(const UnlockData& data) {
  return RestIsUnlock(data.restId) && LevelOf(data.restId) >= data.level - 2;
}

bool GameUtils::IsFeatureActiveBtn(const UnlockData& data) {
  if (data.hotel_btn == -1 || data.level_btn == -1) return IsFeatureUnlocked(data);
  return RestIsUnlock(data.hotel_btn) && LevelOf(data.hotel_btn) >= data.level_btn - 1;
}

bool GameUtils::RestIsUnlock(int restId) { return RestDataManager::IsUnLock(restId); }

int GameUtils::GetNewestRestId() {
  const auto& rows = Restaurants();
  for (auto row = rows.rbegin(); row != rows.rend(); ++row)
    if (DataManager::Get().GetDataMap(row->rest_id).UnLock() == 1) return row->rest_id;
  return 1;
}

int GameUtils::GetNewestRegionId() {
  const auto& rows = Restaurants();
  for (auto row = rows.rbegin(); row != rows.rend(); ++row)
    if (RestIsUnlock(row->rest_id)) return row->region_id;
  return 1;
}

int GameUtils::FindRegionByRestId(int restId) {
  for (const MapData& row : Restaurants())
    if (row.rest_id == restId) return row.region_id;
  return 1;
}

int GameUtils::GetTotalStars() {
  int stars = 0;
  for (const MapData& row : RestDataManager::GetListMapData()) {
    DataMap& restaurant = DataManager::Get().GetDataMap(row.rest_id);
    if (restaurant.UnLock() != 0) stars += restaurant.Level();
  }
  return stars;
}

std::string GameUtils::GetRestaurantName(int restaurantId) {
  return RestaurantUtils::GetRestaurantNameI18n(restaurantId);
}

// What playing up to an unlocked restaurant would have marked as done.
static void CompleteSteps(DataMap& restaurant, const HotelEmailData& given) {
  restaurant.SetRewardUnlock(1);
  const MapData* row = RestDataManager::GetMapDataById(given.id);
  if (!row || given.level < row->total_level) return;
  restaurant.SetInt("sh_completed", 1);
  if (given.id != 1) return;
  for (const char* step : {"mcomplete_hotel2", "mcomplete_hotel", "open_map2"})
    DataManager::Get().tutorial.SetInt(step, 1);
}

void GameUtils::SaveForceHotelData(const std::vector<HotelEmailData>& list) {
  if (list.empty()) return;
  for (const HotelEmailData& given : list) {
    DataMap& restaurant = DataManager::Get().GetDataMap(given.id);
    if (given.unlock_state != -1) {
      restaurant.SetUnLock(given.unlock_state);
      if (given.unlock_state == 1) CompleteSteps(restaurant, given);
    }
    if (given.level >= 0) restaurant.SetLevel(given.level);
  }
  AchievementManager::ForceSetAchievement();
  DataManager::Get().ResetDictDataHotel();
  GameEventManager::OpenNewestRestaurant();
  if (TutorialMapManager::HasInstance()) TutorialMapManager::Instance().OnForceSetData();
  if (GameEventManager::HasInstance()) GameEventManager::Instance().SetChooseData();
  EventManager::Fire(OnMapChangeEvent{GamePlay::Whereabouts::currentRes, 0});
}
