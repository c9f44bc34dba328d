#pragma once

#include <string>
#include <vector>

#include "game/data/BoostType.h"
#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"

namespace EventOcean::MissionTab {

enum class MissionCountType {
  USE_BOOST = 1,
  SERVE_GUEST,
  WATCH_ADS,
  EARN_COIN_COMBO,
  WIN_SPECIFIC_CONDITIONS,
  COMPLETE_DAILY_TASK,
  SPEND_GEM
};
enum class MissionGoActionType { PLAY = 1, OPEN_SHOP, WATCH_ADS, OPEN_DAILY_QUEST };

struct MissionGoActionData {
  std::string key;
  std::string value;
  FIELDS(MissionGoActionData, key, value)
};

// A mission with a ladder of goals and the rewards of each.
struct MissionItemConfig {
  int id = 0;
  float percentDone = 0;
  std::vector<int> goals;
  int regionId = 0;
  int restId = 0;
  MissionCountType countType{};
  BoostType boostType{};
  std::vector<std::string> foodType;
  std::vector<std::vector<GameRewardItem>> rewards;
  MissionGoActionType goActionType{};
  std::vector<MissionGoActionData> goActionData;
  FIELDS(MissionItemConfig, id, percentDone, goals, regionId, restId, countType, boostType, foodType, rewards,
         goActionType, goActionData)
};

}  // namespace EventOcean::MissionTab

namespace EventOcean::GameTab {

struct TileReward {
  int tileId = 0;
  std::vector<GameRewardItem> reward;
  FIELDS(TileReward, tileId, reward)
};

// A board of face-down tiles; enough pearls below them finish it.
struct GameTabStageConfig {
  int stageId = 0;
  int numRow = 0;
  int numTile = 0;
  int pearlRequired = 0;
  int seashellRequired = 0;
  std::vector<TileReward> tileReward;
  std::vector<GameRewardItem> pearlReward;
  FIELDS(GameTabStageConfig, stageId, numRow, numTile, pearlRequired, seashellRequired, tileReward,
         pearlReward)
};

}  // namespace EventOcean::GameTab

namespace EventOcean::ExchangeTab {

struct ExchangeItemConfig {
  int id = 0;
  int chance = 0;  // how often it can be had
  int requiredFishCard = 0;
  float exchangeStatus = 0;
  std::vector<GameRewardItem> exchangedItem;
  FIELDS(ExchangeItemConfig, id, chance, requiredFishCard, exchangeStatus, exchangedItem)
};

}  // namespace EventOcean::ExchangeTab

namespace EventOcean::ShopTab {

struct IapItemConfig {
  int id = 0;
  std::string productId;
  float price = 0;
  int sale = 0;
  int chance = 0;  // how often it can be bought
  int purchaseStatus = 0;
  std::vector<GameRewardItem> rewards;
  FIELDS(IapItemConfig, id, productId, price, sale, chance, purchaseStatus, rewards)
};

}  // namespace EventOcean::ShopTab

// The ocean event: missions earn shells and fish cards for the board and the exchange.
struct TableOcean : ConfigTable<TableOcean> {
  static constexpr const char* FILE_NAME = "table_ocean.json";
  std::vector<EventOcean::MissionTab::MissionItemConfig> mission;
  std::vector<EventOcean::GameTab::GameTabStageConfig> gameStage;
  std::vector<EventOcean::ExchangeTab::ExchangeItemConfig> exchange;
  std::vector<EventOcean::ShopTab::IapItemConfig> shop;
  int convertSeashellRatio = 10;
  int convertFishCardRatio = 10;
  std::string EVENT_TYPE = "ocean";
  FIELDS(TableOcean, mission, gameStage, exchange, shop, convertSeashellRatio, convertFishCardRatio,
         EVENT_TYPE)

  // What would leave the board or the shop unusable; the pack tool tells it.
  std::vector<std::string> Mistakes() const;
};
