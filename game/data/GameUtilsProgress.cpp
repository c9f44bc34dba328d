/*
 * Answers how far the player has come by combining the restaurant tables with the saved state of
 * each restaurant. The feature checks share one pattern: the restaurant must be unlocked and its
 * saved level high enough, and they differ in how far below the required level they still pass.
 */
#include "game/core/text/I18nExtension.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/UnlockData.h"

static const std::vector<MapData>& Restaurants() { return TableMap::Get().datas; }
static int LevelOf(int restId) { return DataManager::Get().GetDataMap(restId).Level(); }

bool GameUtils::IsFeatureUnlocked(const UnlockData& data) {
  // For a feature at level 10, a saved level of 9 is enough here; IsFeatureUnlockedCompleteLevel
  // wants 10 and IsFeatureUnlockedV2 wants 8.
  return RestIsUnlock(data.restId) && LevelOf(data.restId) >= data.level - 1;
}

bool GameUtils::IsFeatureUnlockedCompleteLevel(const UnlockData& data) {
  return RestIsUnlock(data.restId) && LevelOf(data.restId) >= data.level;
}

bool GameUtils::IsFeatureUnlockedV2(const UnlockData& data) {
  return RestIsUnlock(data.restId) && LevelOf(data.restId) >= data.level - 2;
}

bool GameUtils::IsFeatureActiveBtn(const UnlockData& data) {
  // The button has a condition of its own only when both fields are set; otherwise it follows the
  // feature.
  if (data.hotel_btn == -1 || data.level_btn == -1) return IsFeatureUnlocked(data);
  return RestIsUnlock(data.hotel_btn) && LevelOf(data.hotel_btn) >= data.level_btn - 1;
}

bool GameUtils::RestIsUnlock(int restId) { return RestDataManager::IsUnLock(restId); }

int GameUtils::GetNewestRestId() {
  const auto& rows = Restaurants();
  // Walks from the end of the table, so its row order decides what is newest. With nothing
  // unlocked the answer is 1.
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
    // A restaurant's level counts as its stars: unlocked ones at levels 12 and 5 give 17, and
    // locked ones add nothing.
    if (restaurant.UnLock() != 0) stars += restaurant.Level();
  }
  return stars;
}

std::string GameUtils::GetRestaurantName(int restaurantId) {
  return I18nExtension::GetTextI18n("rest" + std::to_string(restaurantId));
}
