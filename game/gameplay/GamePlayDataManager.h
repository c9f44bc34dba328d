#pragma once

#include <map>
#include <optional>

#include "engine/object/Singleton.h"
#include "game/gameplay/OrderPlan.h"

struct ReplayLevelData;

// The level files of the current restaurant, and the orders of the level being played.
class GamePlayDataManager : public SingletonPersistent<GamePlayDataManager> {
 public:
  std::vector<LevelData> allLevelData, allLevelDataEndless;
  std::map<int, LevelData> allLevelDataTulip;
  int restReadDb = -1;  // whose files are loaded
  static inline std::vector<HardLevelConfig> hardLevelConfig;
  static inline HardLevelConfig
      hardLevelCurrent;  // the difficulty in force: set by whoever asked for a level last

  std::vector<FoodOrder> levelOrderData;                  // not handed out yet
  static inline std::vector<FoodOrder> levelOrderMiss;    // what customers left without
  static inline std::vector<FoodOrder> levelOrderBuyNSC;  // given back, or missing to win: drawn first

  void ParseLevelData();
  void ParseLevelDataEndless(int restId);
  void ParseLevelDataTulip(int restId);
  void ClearCache();

  // The record of a level, authored or, above the restaurant's last level, made from an earlier one. None
  // when the files have none for it.
  std::optional<LevelData> GetLevelData(int level);
  std::optional<LevelData> GetLevelDataEndless(int stage);
  std::optional<LevelData> GetLevelDataTulip(int level);
  // How the current restaurant's levels are played again; none if they are not.
  const ReplayLevelData* GetReplayDataByRestId() const;

  // Plans the orders as soon as the kitchen is there.
  void CreatDataFoodLevel(const LevelData& level);
  void GenerateFoodOrderLevel(const OrderPlan& plan);
  std::vector<FoodOrder>& GetFoodDataCurrentLevel();
  // Takes one order at random; empty when the level has none at all.
  FoodOrder TakeOrder();
  void CacheFoodMiss(const FoodOrder& foods) { levelOrderMiss.push_back(foods); }
  void OnBuyNSC();
  // In a level where any order will do there are none, and what was given back stays.
  void OrderFirst(const std::vector<FoodOrder>& orders) {
    if (!orders.empty()) levelOrderBuyNSC = orders;
  }

 private:
  static std::string ReadFile(int restId, const std::string& file);
  static const HardLevelConfig* FindHard(const LevelData& level,
                                         const std::vector<HardLevelConfig>& rows = hardLevelConfig);
  std::optional<LevelData> MakeReplayLevel(int level, int total);
  Routine CreatDataFoodLevelDelay(LevelData level);

  std::vector<HardLevelConfig> hardLevelConfigTulip_;
  std::vector<FoodOrder> allOrders_;  // as they were drawn; handed out again when none is left
  RoutineHandle planning_;
};
