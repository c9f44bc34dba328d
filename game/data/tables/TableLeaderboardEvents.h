#pragma once

#include <string>
#include <vector>

#include "engine/data/OrderedMap.h"
#include "game/data/GameRewardItem.h"
#include "game/data/tables/TableBase.h"

// The reward of a band of ranks; see FindBand.
struct RankReward {
  int rank_from = 0;
  int rank_to = 0;  // the first after it
  std::vector<GameRewardItem> rewards;
  bool Holds(int rank) const { return rank_from <= rank && rank < rank_to; }
  FIELDS(RankReward, rank_from, rank_to, rewards)
};

namespace EventEndless {

using RewardData = RankReward;

enum class EndlessType { MaxId = 1, RandomOpen, RandomFix, RandomClick };

// The reward of a personal goal.
struct RewardMeData {
  int goal = 0;
  std::vector<GameRewardItem> rewards;
  FIELDS(RewardMeData, goal, rewards)
};

}  // namespace EventEndless

// The endless challenge.
struct TableEndless : ConfigTable<TableEndless> {
  static constexpr const char* FILE_NAME = "table_endless.json";
  EventEndless::EndlessType endlessType = EventEndless::EndlessType::RandomFix;
  std::vector<EventEndless::RewardData> reward_best;
  std::vector<EventEndless::RewardData> reward_total;
  OrderedMap<std::string, std::vector<EventEndless::RewardMeData>> reward_me;
  std::vector<std::string> Mistakes() const;  // a sentence each
  FIELDS(TableEndless, endlessType, reward_best, reward_total, reward_me)
};

namespace EventReplay {
using RewardData = RankReward;
}

// The race for the best replays.
struct TableReplayEvent : ConfigTable<TableReplayEvent> {
  static constexpr const char* FILE_NAME = "table_replay_event.json";
  std::vector<EventReplay::RewardData> config;
  auto& Content() { return config; }
  std::vector<std::string> Mistakes() const;
};
