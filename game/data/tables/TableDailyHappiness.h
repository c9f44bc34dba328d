/*
 * Describes the daily tasks and how they are spread over days. Tasks and days are separate lists:
 * a day names its tasks by number only, and both a task and a day carry rewards of their own.
 */
#pragma once

#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"

namespace DailyHappiness {

// The namespace keeps this apart from the global TaskType of the daily quests; without it the two
// headers could not be included together.
enum class TaskType { WAIT, FILL_TEXT, READ_ALOUD, WAIT_LONG };

struct TaskConfig {
  int id = 0;
  TaskType type{};
  int time = 0;
  std::vector<GameRewardItem> reward;
  FIELDS(TaskConfig, id, type, time, reward)
};

struct DayConfig {
  int stage = 0;
  int day = 0;
  std::vector<int> taskList;
  std::vector<GameRewardItem> rewards;
  FIELDS(DayConfig, stage, day, taskList, rewards)
};

}  // namespace DailyHappiness

// A few kind minutes for the player each day.
struct TableDailyHappiness : ConfigTable<TableDailyHappiness> {
  static constexpr const char* FILE_NAME = "table_daily_happiness.json";
  std::vector<DailyHappiness::TaskConfig> taskConfigs;
  std::vector<DailyHappiness::DayConfig> dayConfigs;
  std::vector<int> listQuoteIdI2Multi = {100, 101, 102, 103, 104, 105, 106};
  int maxTaskPerDay = 4;
  FIELDS(TableDailyHappiness, taskConfigs, dayConfigs, listQuoteIdI2Multi, maxTaskPerDay)
};
