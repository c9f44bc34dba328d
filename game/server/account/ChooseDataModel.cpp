/*
 * Builds the two summaries between which a player chooses: one of the saved game in use, read
 * through the managers, and one of the server's copy, read from its JSON. In both, the newest open
 * restaurant comes first, because its region decides which coin balance is shown. Neither sets
 * onChooseData, and the server's summary also leaves device and time empty.
 */
#include "game/server/account/ChooseDataModel.h"

#include <algorithm>

#include "engine/device/Device.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataKeyConst.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/DataSyncUtils.h"
#include "game/data/tables/RestDataManager.h"
#include "game/map/RestaurantUtils.h"

ChooseDataModel DataSyncUtils::GetLocalData() {
  ChooseDataModel model;
  model.device = Device::Info().name;
  model.time = DataLoginUtils::SyncLastTime();
  model.gem = CurrencyManager::GetGem();
  model.hotelId = RestDataManager::GetNewestUnlockedRestId();
  model.hotelName = RestaurantUtils::GetRestaurantNameI18n(model.hotelId);
  model.regionId = RestDataManager::GetRegionIdByMapId(model.hotelId);
  model.coin = CurrencyManager::GetCoin(model.regionId);
  // A level below 1 is shown as 1, so a restaurant without progress reads like the model's
  // default.
  model.level = std::max(DataManager::Get().GetLevel(model.hotelId), 1);
  return model;
}

ChooseDataModel DataSyncUtils::GetServerData(const Json& playerDataServer) {
  ChooseDataModel model;
  // Named before anything is read, so that both early returns still give a complete summary of
  // restaurant 1, the model's default.
  model.hotelName = RestaurantUtils::GetRestaurantNameI18n(model.hotelId);
  const Json* balances = playerDataServer.Find(DataKeyConst::DATA_CURRENCY_INT);
  if (!balances) return model;
  DataCurrency server;
  // The balances may arrive as a text that holds JSON or as a JSON value. LoadAll is given text in
  // either case, so a value is written out first.
  server.LoadAll(balances->IsText() ? balances->Text() : balances->Write());
  model.gem = server.Gems();
  const std::vector<MapData>& rows = RestDataManager::GetListMapData();
  // Searches from the end of the table, so the last open row wins: of rows 1, 2 and 3 with only 1
  // and 2 open, it stops at 2.
  auto newest = std::find_if(rows.rbegin(), rows.rend(),
                             [&](const MapData& row) { return server.IsUnLock(row.rest_id); });
  if (newest == rows.rend()) return model;
  model.hotelId = newest->rest_id;
  model.hotelName = RestaurantUtils::GetRestaurantNameI18n(model.hotelId);
  model.regionId = newest->region_id;
  // Each region has its own coins, under the key with the region's number at its end: region 2
  // reads KEY_COIN followed by "2".
  model.coin = server.GetInt(DataKeyConst::KEY_COIN + std::to_string(model.regionId));
  model.level = server.GetLevelMap(model.hotelId);
  return model;
}
