/*
 * Holds the list of restaurants that the map is built from, one row for each.
 */
#pragma once

#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"

// A restaurant. Rows stand in the order of play.
struct MapData {
  int rest_id = 0;
  int region_id = 0;
  int type = 0;
  std::string name;
  int required_key = 0;
  int default_unlock = 0;
  std::string prefix_multi;
  int total_level = 0;
  std::string icon_url;
  int coming_soon = 0;
  int start_level_challenge = 0;
  std::vector<GameRewardItem> rewards;

  // Declaring the constructor below removes the implicit default one, so it is asked for here; it
  // leaves each member at the value given above.
  MapData() = default;
  MapData(int restId, int regionId) : rest_id(restId), region_id(regionId) {}
  FIELDS(MapData, rest_id, region_id, type, name, required_key, default_unlock, prefix_multi, total_level,
         icon_url, coming_soon, start_level_challenge, rewards)
};

struct TableMap : ConfigTable<TableMap> {
  static constexpr const char* FILE_NAME = "table_map.json";
  std::vector<MapData> datas;
  // The file is a bare list of rows, so the list itself is the content.
  auto& Content() { return datas; }
};
