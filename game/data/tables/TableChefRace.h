#pragma once

#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"

namespace EventChefRace {

enum class GoalMode {
  WIN_LEVEL,
  COLLECT_COIN,
  COLLECT_COIN_COMBO,
  COLLECT_COIN_TIP,
  SERVE_GUEST,
  SERVE_DISH
};
inline constexpr int kGoalModes = 6;

struct GoalConfig {
  int goal = 0;
  GoalMode goalMode{};
  FIELDS(GoalConfig, goal, goalMode)
};

// How fast a made-up racer scores: a score for each twentieth of `time_max` minutes.
struct BotConfig {
  int bot_id = 0;
  GoalMode goal_mode{};
  std::vector<int> score;
  int time_max = 0;
  int score_max = 0;
  FIELDS(BotConfig, bot_id, goal_mode, score, time_max, score_max)

  int ScoreAfter(int minutes) const;
};

}  // namespace EventChefRace

// The race against other chefs.
struct TableChefRace : ConfigTable<TableChefRace> {
  static constexpr const char* FILE_NAME = "table_chef_race.json";
  std::vector<std::vector<GameRewardItem>> rewards;  // by rank
  std::vector<EventChefRace::GoalConfig> goalConfig;
  std::vector<EventChefRace::BotConfig> botConfig;
  std::string EVENT_TYPE = "chef_race";
  int DEFAULT_RANDOM_BOTS = 4;
  FIELDS(TableChefRace, rewards, goalConfig, botConfig, EVENT_TYPE, DEFAULT_RANDOM_BOTS)

  const EventChefRace::GoalConfig* FindGoal(EventChefRace::GoalMode mode) const;
  // What keeps a round of that mode from being played; empty when nothing does.
  std::string MistakeIn(EventChefRace::GoalMode mode) const;
  // Everything that is wrong with the table, a sentence each.
  std::vector<std::string> Mistakes() const;
};
