/*
 * Checks the reward tables of the ranked events and returns the faults as sentences. Both tables
 * pass their rank bands to CheckBands, which appends to the caller's list; the endless table also
 * checks its personal goals.
 */
#include "game/data/tables/TableLeaderboardEvents.h"

#include <fmt/format.h>

#include <algorithm>

static void CheckBands(const std::string& name, const std::vector<RankReward>& bands,
                       std::vector<std::string>& mistakes) {
  // The lowest rank still free. After a band from 1 to 4 it is 4, so a band from 4 passes and one
  // from 3 is reported; a gap is not.
  int next = 1;
  for (const RankReward& band : bands) {
    std::string ranks = fmt::format("{} from {} to {}", name, band.rank_from, band.rank_to);
    if (band.rank_from >= band.rank_to)
      mistakes.push_back(ranks + " holds no rank: the end is the first after it");
    if (band.rank_from < next) mistakes.push_back(ranks + " has ranks that stand above it already");
    next = std::max(next, band.rank_to);
  }
}

std::vector<std::string> TableReplayEvent::Mistakes() const {
  std::vector<std::string> mistakes;
  CheckBands("the band", config, mistakes);
  return mistakes;
}

std::vector<std::string> TableEndless::Mistakes() const {
  std::vector<std::string> mistakes;
  CheckBands("reward_best", reward_best, mistakes);
  CheckBands("reward_total", reward_total, mistakes);
  for (const auto& [kind, goals] : reward_me) {
    // Starting at 0 makes the first goal at least 1.
    int before = 0;
    for (const EventEndless::RewardMeData& goal : goals) {
      if (goal.goal <= before)
        mistakes.push_back(
            fmt::format("reward_me {}: the goal {} is no more than the one before", kind, goal.goal));
      before = goal.goal;
    }
  }
  return mistakes;
}
