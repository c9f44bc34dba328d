/*
 * Describes the daily quests as a pool of tasks and a row of segments, with the limits and
 * cooldowns that govern them. A task joins its kind, difficulty and repeat rule with an unlock
 * condition, a counter, rewards and the place its button leads to. A segment pairs a number of
 * points with rewards and a list of chances for the difficulties. The enums, declared at global
 * scope, classify the tasks.
 */
#pragma once

#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"
#include "game/data/tables/UnlockData.h"

// The enums here all start at 1, so a value-initialised TaskItem holds 0 in these fields, which is
// none of the names. A task therefore has to state its type, difficulty, repeat rule and action.
enum class TaskType { Activity = 1, Completion, Monetization };
enum class TaskDifficulty { Easy = 1, Normal, Hard };
enum class TaskRepeat { Always = 1, OnlyOnce, OncePerCycle };
enum class TaskGoActionType {
  Play = 1,
  Upgrade,
  WatchAds,
  Shop,
  Chat,
  Cupcake,
  PlaySpecificRest,
  ConnectFacebook,
  ShopGem,
  Decorate
};
// Runs from 1 to 22 at Decorate. It is a separate list from the CountType of the chapters, with
// other names and numbers, so values of the two must not be mixed.
enum class TaskCountType {
  BoostUseNormal = 1,
  BoostUseSpecific,
  ServeCustomer,
  GemSpend,
  UpgradeItemSpecific,
  CoinEarnNormal,
  CoinEarnSpecific,
  SmileEarnNormal,
  SmileEarnSpecific,
  WatchAd,
  WatchAdDouble,
  WatchAdLuckyBox,
  ChatSendHeart,
  ChatAskHeart,
  ChatSendMsg,
  WinLevelAny,
  WinLevelSpecific,
  AddToppingToDish,
  CollectCupcake,
  ConnectToFacebook,
  BuyBoosterPack,
  Decorate
};

// A reward on the way through a cycle of daily quests.
struct SegmentConfig {
  int id = 0;
  int pointRequired = 0;
  std::vector<int> difficultyChance;
  std::vector<GameRewardItem> rewards;
  FIELDS(SegmentConfig, id, pointRequired, difficultyChance, rewards)
};

struct TaskCountConfig {
  TaskCountType countType{};
  int goal = 0;
  int resId = 0;
  int upgradeStar = 0;
  int upgradeItem = 0;
  // A string here, whereas the booster table looks its entries up by BoostType, so the two need a
  // conversion before they can be compared.
  std::string boostType;
  FIELDS(TaskCountConfig, countType, goal, resId, upgradeStar, upgradeItem, boostType)
};

struct TaskGoActionData {
  std::string key;
  std::string value;
  FIELDS(TaskGoActionData, key, value)
};

struct TaskItem {
  int id = 0;
  TaskType type{};
  TaskDifficulty difficulty{};
  TaskRepeat repeated{};
  std::vector<int> exclude;
  UnlockData unlockData;
  TaskCountConfig countConfig;
  std::vector<GameRewardItem> reward;
  TaskGoActionType goActionType{};
  std::vector<TaskGoActionData> goActionData;
  FIELDS(TaskItem, id, type, difficulty, repeated, exclude, unlockData, countConfig, reward, goActionType,
         goActionData)
};

// The pool from which the quests of the day are drawn.
struct TableDailyQuest : ConfigTable<TableDailyQuest> {
  static constexpr const char* FILE_NAME = "table_daily_quest.json";
  int taskCooldown = 0;
  int cycleCooldown = 0;
  int adsLimit = 0;
  int gemRefresh = 0;
  int randomBoostNum = 1;
  int taskLimit = 3;
  std::vector<SegmentConfig> segments;
  std::vector<TaskItem> tasks;
  FIELDS(TableDailyQuest, taskCooldown, cycleCooldown, adsLimit, gemRefresh, randomBoostNum, taskLimit,
         segments, tasks)
};
