#pragma once

#include <vector>

#include "game/data/tables/TableMap.h"

struct ModelDownload;

// Questions about the restaurants of the game and which of them the player may enter. "Next" and "newest"
// mean places in the table, never comparisons of ids.
class RestDataManager {
 public:
  static void Init(const std::vector<MapData>& list);
  static const std::vector<MapData>& GetListMapData() { return listHotelData; }
  static const std::vector<int>& GetListRegionId() { return listRegionId; }  // in first-seen order

  static const MapData* GetMapDataById(int hotelId);
  static int GetTotalLevel(int hotelId);
  static bool IsLevelChallenge(int currentLevel, int restId);
  static int GetRegionIdByMapId(int mapId);
  static int GetHotelOrder(int hotelId);  // -1 when absent
  static int GetLastRestId();             // of those that are out already
  static bool IsPrevNewHotel(int restId);

  // The neighbour in the table; at an end the restaurant itself.
  static const MapData* FindNextMapData(int currentResId);
  static const MapData* FindPreviousMapData(int currentResId);

  static bool IsUnLock(int restId);
  static void SetUnlockHotel1();
  static int GetNewestUnlockedRestId();
  // The newest unlocked restaurant whose content is on the device; holds only its id and region.
  static MapData GetNewestMapDataCanPlay();
  // Unlike the above this asks for the download even of a restaurant that is built in, when there is one for
  // it.
  static bool CanPlayNow(int restId);

  // --- what is on the device
  static bool IsBuiltIn(int restId) { return restId == 1 || restId == 2; }
  static const ModelDownload* GetPackage(int restId);  // none for a restaurant without one
  static bool NeedsDownload(int restId);
  static bool IsDownloaded(int restId);  // at any version

 private:
  static inline std::vector<MapData> listHotelData;
  static inline std::vector<int> listRegionId;
};
