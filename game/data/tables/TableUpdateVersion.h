/*
 * Pairs the notice about a game version with the rewards tied to one. Each half has its own
 * version text, so the two can name different versions.
 */
#pragma once

#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"

struct UpdateVersionData {
  std::string title;
  std::string content;
  // Text, not a number: compared as plain strings, 1.10 would come before 1.9.
  std::string version;
  int is_force = 0;
  FIELDS(UpdateVersionData, title, content, version, is_force)
};

struct RewardUpdateVersionData {
  std::string version;
  std::vector<GameRewardItem> rewards;
  FIELDS(RewardUpdateVersionData, version, rewards)
};

// The notice that a newer game is out, and the reward for having it.
struct TableUpdateVersion : ConfigTable<TableUpdateVersion> {
  static constexpr const char* FILE_NAME = "table_update_version.json";
  UpdateVersionData update_data;
  RewardUpdateVersionData reward_update;
  FIELDS(TableUpdateVersion, update_data, reward_update)
};
