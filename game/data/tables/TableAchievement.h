/*
 * Describes the achievements as they are read from their table file: what is counted, the steps
 * with their rewards, and where the button leads. The file is a bare list of AchievementData,
 * which Content() directs into configs.
 */
#pragma once

#include <string>
#include <vector>

#include "game/data/BoostType.h"
#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"

// The first name is what type{} gives a fresh AchievementData, so Normal has to stay in front; the
// same holds for PLAY_POPUP and goActionType.
enum class AchievementType {
  Normal,
  CountFood,
  CountUpgrade,
  CountWinLevel,
  CountUseBoost,
  CountWinsADay,
  CountDailyBonus
};

// Where the button of a goal leads.
enum class GoButtonAction {
  PLAY_POPUP,
  UPGRADE_POPUP,
  WATCH_ADS_POPUP,
  SHOP_POPUP,
  FASHION_POPUP,
  MINIGAME_POPUP,
  MINIGAME_SHOP_POPUP,
  DAILY_BONUS_POPUP,
  USE_BOOST_SPECIFIC
};

struct GoButtonActionData {
  std::string key;
  std::string value;
  FIELDS(GoButtonActionData, key, value)
};

// An achievement with its steps: a goal and a reward each.
struct AchievementData {
  int id = 0;
  int restId = -1;
  float percentDone = 0;
  std::string prefix_multi;
  BoostType boostType{};
  // Goals and rewards are separate lists matched by position, so they need the same length and
  // order.
  std::vector<int> goals;
  std::vector<GameRewardItem> rewards;
  AchievementType type{};
  int maxItemUpgrade = 7;
  std::vector<std::string> triggerFood;
  GoButtonAction goActionType{};
  std::vector<GoButtonActionData> goActionData;
  FIELDS(AchievementData, id, restId, percentDone, prefix_multi, boostType, goals, rewards, type,
         maxItemUpgrade, triggerFood, goActionType, goActionData)
};

struct TableAchievement : ConfigTable<TableAchievement> {
  static constexpr const char* FILE_NAME = "table_achievement.json";
  std::vector<AchievementData> configs;
  auto& Content() { return configs; }
};
