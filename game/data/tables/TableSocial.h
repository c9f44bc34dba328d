/*
 * Holds the settings for teams: limits on names and size, emblem parts with their unlock
 * conditions, shared quests, and leagues with rewards by rank. TableSocial ties them together as
 * lists of small rows that carry little logic beyond the rank test in RewardByRank. The enums are
 * stored in those rows as numbers, so their order is part of the data's meaning.
 */
#pragma once

#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"
#include "game/data/tables/UnlockData.h"

namespace Social {

// Numbered from 1 to 7, so a value-initialised CountType is 0 and matches none of these names. A
// new entry belongs at the end, or the later numbers shift.
enum class CountType {
  EARN_COIN = 1,
  USE_BOOST,
  WIN_LEVEL,
  SEND_HEART_CHAT,
  WATCH_ADS,
  SPIN_WHEEL_SILVER,
  SPIN_WHEEL_GOLD
};
// Runs from 1 to 5; as with CountType, 0 means that nothing was set.
enum class GoActionType {
  OPEN_LEVEL_GOAL = 1,
  OPEN_TEAM,
  OPEN_WATCH_ADS,
  OPEN_SPIN_WHEEL_SILVER,
  OPEN_SPIN_WHEEL_GOLD
};
// Starts at 0, unlike the enums above, so a LeagueConfig without a league counts as WOODEN.
enum class TeamLeagueType { WOODEN, BRONZE, SILVER, GOLDEN, RUBY, PLATINUM, DIAMOND };

// Whether a part of an emblem takes the colour that the player picks.
enum class FrameType { CAN_CHANGE_COLOR = 1, NO_CHANGE_COLOR, SPINE };
// Has the same numbers as FrameType, but is a type of its own, so the two can't be mixed up
// without a cast.
enum class IconType { CAN_CHANGE_COLOR = 1, NO_CHANGE_COLOR, SPINE };

// The two parts of a team's emblem.
struct FrameConfig {
  int id = 0;
  FrameType type{};
  UnlockData unlockLv;
  FIELDS(FrameConfig, id, type, unlockLv)
};

struct IconConfig {
  int id = 0;
  IconType type{};
  UnlockData unlockLv;
  FIELDS(IconConfig, id, type, unlockLv)
};

struct GoActionData {
  std::string key;
  std::string value;
  FIELDS(GoActionData, key, value)
};

// A quest that all members of a team work on.
struct QuestConfig {
  int id = 0;
  int goal = 0;
  int scoreEarned = 0;
  float percentDone = 0;
  CountType countType{};
  GoActionType goActionType{};
  std::vector<GoActionData> goActionData;
  FIELDS(QuestConfig, id, goal, scoreEarned, percentDone, countType, goActionType, goActionData)
};

// Rewards for one exact rank, where RewardByRank covers a span.
struct MemberReward {
  int rank = 0;
  std::vector<GameRewardItem> rewards;
  FIELDS(MemberReward, rank, rewards)
};

struct RewardByRank {
  int rankFrom = 0;
  int rankTo = 0;
  std::vector<GameRewardItem> rewards;
  // Both ends count: a row from 4 to 10 holds 4 and 10 but not 11. With rankFrom equal to rankTo
  // it holds a single rank, and with rankFrom above rankTo none.
  bool Holds(int rank) const { return rankFrom <= rank && rank <= rankTo; }
  FIELDS(RewardByRank, rankFrom, rankTo, rewards)
};

struct LeagueConfig {
  TeamLeagueType league{};
  int maxTeams = 0;
  int teamsUp = 0;
  int teamsRetained = 0;
  std::vector<RewardByRank> rewardsByRank;
  FIELDS(LeagueConfig, league, maxTeams, teamsUp, teamsRetained, rewardsByRank)
};

}  // namespace Social

// Teams: their names, emblems, quests and leagues.
struct TableSocial : ConfigTable<TableSocial> {
  static constexpr const char* FILE_NAME = "table_social.json";
  int teamNameMinLength = 3;
  int teamNameMaxLength = 15;
  int teamDescMinLength = 0;
  int teamDescMaxLength = 60;
  int coinToCreateTeam = 0;
  std::vector<Social::FrameConfig> frames;
  std::vector<Social::IconConfig> icons;
  std::vector<Social::QuestConfig> questItems;
  std::vector<Social::MemberReward> rewardMember;
  std::vector<Social::LeagueConfig> leagueConfigs;
  int maxMember = 30;
  int requiredLevelStep = 5;
  // An ordinary member listed in FIELDS, not a constant, in spite of its capitals.
  std::string EVENT_TYPE = "team_quest";
  FIELDS(TableSocial, teamNameMinLength, teamNameMaxLength, teamDescMinLength, teamDescMaxLength,
         coinToCreateTeam, frames, icons, questItems, rewardMember, leagueConfigs, maxMember,
         requiredLevelStep, EVENT_TYPE)
};
