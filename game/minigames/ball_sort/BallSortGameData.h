#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/minigames/common/MiniGameRules.h"

namespace Quenmara::MiniGame::BallSort::Data {

// Which difficulties a level of a run may have; one is drawn.
struct UserLevel {
  int level_from = 0, level_to = 0;
  std::vector<std::string> level_difficulty;
  FIELDS(UserLevel, level_from, level_to, level_difficulty)
};

struct LevelDifficulty {
  std::string level_difficulty;      // its name in the lists above
  int time = 0;                      // seconds of a full clock
  int max_level = 0, min_level = 0;  // its stages
  std::string display_name;
  std::string source_dir;  // where its stages lie, and which badge it has
  int point_each_tube = 0;
  FIELDS(LevelDifficulty, level_difficulty, time, max_level, min_level, display_name, source_dir,
         point_each_tube)
};

// A score of a run, and what reaching it pays.
struct RewardData {
  int id = 0, point_min = 0;
  std::vector<GameRewardItem> reward;
  FIELDS(RewardData, id, point_min, reward)
};

struct LevelConfig {
  int limit_watch_ads_nmt = 2;
  std::vector<int> price_nmt;
  int time_added_percent = 0;
  std::vector<UserLevel> user_level;
  std::vector<LevelDifficulty> level_dificulty;
  std::vector<RewardData> rewards;
  int limit_watch_ads_nsc = 2;
  std::vector<int> price_nsc;
  FIELDS(LevelConfig, limit_watch_ads_nmt, price_nmt, time_added_percent, user_level, level_dificulty,
         rewards, limit_watch_ads_nsc, price_nsc)

  // The first range that holds the level; beyond them all the last one goes on.
  const UserLevel& RangeOf(int userLevel) const;
  const LevelDifficulty* Find(const std::string& difficulty) const;
  // What is wrong with it, so that no run could be played by it; empty if nothing is.
  std::string Mistake() const;
  MiniGameRules Rules() const;
};

// A stage as its file gives it.
struct LevelData {
  int numStack = 0;              // tubes, the empty ones included
  std::vector<int> bubbleTypes;  // colours, four for each tube from its bottom up
  FIELDS(LevelData, numStack, bubbleTypes)

  static constexpr int kFewestTubes = 5, kMostTubes = 11, kColours = 9;
  bool IsSound() const;
};

// Read once; a file that is missing or damaged leaves it empty, and is tried again.
struct BallSortGameData {
  static inline std::shared_ptr<const LevelConfig> levelConfig;
  static void LoadLevelConfig();
  static std::shared_ptr<const LevelData> LoadStage(const LevelDifficulty& difficulty, int stage);
};

}  // namespace Quenmara::MiniGame::BallSort::Data
