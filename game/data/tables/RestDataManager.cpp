/*
 * Answers questions about restaurants from a list that Init must have filled first. Most lookups
 * go through GetHotelOrder, which turns an id into a position, and its -1 becomes a null pointer
 * or a fallback value in the callers. Whether a restaurant can be entered combines the saved
 * unlock state with the package table and the record of downloads.
 */
#include "game/data/tables/RestDataManager.h"

#include <algorithm>

#include "game/data/DataDownLoad.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/tables/TableBundles.h"

void RestDataManager::Init(const std::vector<MapData>& list) {
  listHotelData = list;
  for (const MapData& map : list)
    if (std::ranges::find(listRegionId, map.region_id) == listRegionId.end())
      listRegionId.push_back(map.region_id);
}

// The pointer leads into listHotelData, so it must not be kept across another Init.
const MapData* RestDataManager::GetMapDataById(int hotelId) {
  int order = GetHotelOrder(hotelId);
  return order < 0 ? nullptr : &listHotelData[order];
}
int RestDataManager::GetTotalLevel(int hotelId) {
  const MapData* map = GetMapDataById(hotelId);
  return map ? map->total_level : 40;
}
bool RestDataManager::IsLevelChallenge(int currentLevel, int restId) {
  const MapData* map = GetMapDataById(restId);
  return map && currentLevel >= map->start_level_challenge;
}
int RestDataManager::GetRegionIdByMapId(int mapId) {
  const MapData* map = GetMapDataById(mapId);
  return map ? map->region_id : 1;
}
int RestDataManager::GetHotelOrder(int hotelId) {
  auto found = std::ranges::find(listHotelData, hotelId, &MapData::rest_id);
  return found == listHotelData.end() ? -1 : static_cast<int>(found - listHotelData.begin());
}
int RestDataManager::GetLastRestId() {
  // The index is tested before it is lowered, so the body sees size - 1 down to 0 and an empty
  // list is skipped without the unsigned counter wrapping.
  for (size_t i = listHotelData.size(); i-- > 0;)
    if (listHotelData[i].coming_soon != 1) return listHotelData[i].rest_id;
  return -1;
}
bool RestDataManager::IsPrevNewHotel(int restId) {
  // True for the last row but one, counting rows that are still coming soon: with ids 1, 2, 5 it
  // is 2.
  return listHotelData.size() > 1 && listHotelData[listHotelData.size() - 2].rest_id == restId;
}

const MapData* RestDataManager::FindNextMapData(int currentResId) {
  int order = GetHotelOrder(currentResId);
  // In a table of three, position 2 gives min(3, 2) = 2, the same row again. An unknown id gives
  // null.
  return order < 0 ? nullptr : &listHotelData[std::min<size_t>(order + 1, listHotelData.size() - 1)];
}
const MapData* RestDataManager::FindPreviousMapData(int currentResId) {
  int order = GetHotelOrder(currentResId);
  return order < 0 ? nullptr : &listHotelData[std::max(order - 1, 0)];
}

bool RestDataManager::IsUnLock(int restId) {
  // Restaurant 1 counts as open whatever is saved for it.
  return restId == 1 || DataManager::Get().GetDataMap(restId).UnLock() == 1;
}
void RestDataManager::SetUnlockHotel1() {
  DataMap& first = DataManager::Get().GetDataMap(1);
  if (first.UnLock() == 0) first.SetUnLock(1);
}
int RestDataManager::GetNewestUnlockedRestId() {
  for (size_t i = listHotelData.size(); i-- > 0;)
    if (IsUnLock(listHotelData[i].rest_id)) return listHotelData[i].rest_id;
  return 1;
}
MapData RestDataManager::GetNewestMapDataCanPlay() {
  for (size_t i = listHotelData.size(); i-- > 0;) {
    int id = listHotelData[i].rest_id;
    if (IsUnLock(id) && (IsBuiltIn(id) || IsDownloaded(id))) return MapData(id, listHotelData[i].region_id);
  }
  return MapData(1, 1);
}
bool RestDataManager::CanPlayNow(int restId) {
  // A restaurant with no package, or with one at version 0, needs nothing more than to be
  // unlocked.
  return IsUnLock(restId) && (!NeedsDownload(restId) || IsDownloaded(restId));
}

const ModelDownload* RestDataManager::GetPackage(int restId) {
  const auto& packages = TableBundleGamePlay::Get().configs;
  auto found = std::ranges::find(packages, restId, &ModelDownload::rest_id);
  return found == packages.end() ? nullptr : &*found;
}
bool RestDataManager::NeedsDownload(int restId) {
  const ModelDownload* package = GetPackage(restId);
  return package && package->version != 0;
}
bool RestDataManager::IsDownloaded(int restId) {
  // NeedsDownload comes first because it proves that GetPackage is not null. It also makes the
  // answer false for a restaurant without a package, so false alone does not mean that a download
  // is due.
  return NeedsDownload(restId) && DataManager::Get().download.GetInt(GetPackage(restId)->file_key) > 0;
}
