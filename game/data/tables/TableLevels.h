#pragma once

#include <vector>

#include "game/data/tables/TableBase.h"

// How the levels of a restaurant grow harder when they are played again.
struct StageReplayData {
  int stage = 0;
  int levelFrom = 0;
  int levelTo = 0;
  int minusTimeInitCus = 0;
  int timeBurn = 0;
  int minusTimeHappy = 0;
  FIELDS(StageReplayData, stage, levelFrom, levelTo, minusTimeInitCus, timeBurn, minusTimeHappy)
};

struct ReplayLevelData {
  int restId = -1;  // all restaurants without a row of their own
  int hideReplay = 0;
  int startLevelData = 0;
  std::vector<StageReplayData> stageData;
  FIELDS(ReplayLevelData, restId, hideReplay, startLevelData, stageData)
};

struct TableReplay : ConfigTable<TableReplay> {
  static constexpr const char* FILE_NAME = "table_replay.json";
  std::vector<ReplayLevelData> datas;
  auto& Content() { return datas; }
};

// What a restaurant pays for combos, moods and dishes.
struct GamePlayGeneralData {
  int rest_id = -1;
  int combo3 = 5;
  int combo4 = 10;
  int combo5 = 15;
  int tip_happy = 3;
  int tip_sad = 2;
  int tip_angry = 1;
  int coin_add_dish = 10;
  int coin_add_dish_food_type = 10;
  int coin_add_smile = 5;
  FIELDS(GamePlayGeneralData, rest_id, combo3, combo4, combo5, tip_happy, tip_sad, tip_angry, coin_add_dish,
         coin_add_dish_food_type, coin_add_smile)
};

struct TableGamePlayData : ConfigTable<TableGamePlayData> {
  static constexpr const char* FILE_NAME = "table_gameplay_data.json";
  std::vector<GamePlayGeneralData> generalDatas;
  auto& Content() { return generalDatas; }

  // The defaults for a restaurant without a row.
  GamePlayGeneralData GetData(int restId) const;
};
