#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"

enum class MinigameType { BallSort = 1, MemoryGrid, MemoryCard };

// What an offer is called where adverts and analytics hear of it.
struct OfferNames {
  const char* advertPlace = "";
  const char* clickEvent = "";
  const char* changeType = "";
};

// What tells one mini-game from another where they share everything else.
struct MiniGameNames {
  MinigameType type{};
  const char* bestScoreKey = "";  // in the saved mini-game values, as is the next
  const char* tutorialKey = "";
  OfferNames secondChance, moreTime;
  const char* claimEvent = "";
  const char* claimDetail = "";
  bool cheersWhoGivesUp = true;  // the end is heard as a win even then
};

struct BoosterAdvertNames {
  std::string place, clickEvent;
  bool countsAsEarned = false;  // for analytics; otherwise as a purchase
};

// Whether a number of a downloaded file can be meant. A file with any other is damaged.
constexpr bool IsAmount(int number, int least = 1, int most = 10'000) {
  return least <= number && number <= most;
}
constexpr int kMostCells = 100;  // of a board

// An offer to go on: its price grows with each one bought in a run.
struct OfferTerms {
  std::vector<int> prices;  // in gems; the last one repeats
  int adverts = 0;          // how many may be had for a video

  int PriceAfter(int bought) const {
    return prices.empty() ? 0 : prices[std::min(static_cast<size_t>(std::max(0, bought)), prices.size() - 1)];
  }
  bool IsSound() const {
    return !prices.empty() && std::ranges::all_of(prices, [](int price) { return IsAmount(price); });
  }
};

// A score of a run, and what reaching it pays.
struct RewardData {
  int goal_score = 0;
  std::vector<GameRewardItem> rewards;
  FIELDS(RewardData, goal_score, rewards)

  bool IsSound() const {
    constexpr int kMost = 1'000'000;
    return IsAmount(goal_score, 0, kMost) &&
           std::ranges::all_of(rewards, [](const auto& item) { return IsAmount(item.number, 0, kMost); });
  }
};

// What a game's own data file says about the things that all of them have.
struct MiniGameRules {
  OfferTerms secondChance, moreTime;
  std::vector<RewardData> milestones;  // in rising order

  bool IsSound(bool sellsTime) const {
    return secondChance.IsSound() && (!sellsTime || moreTime.IsSound()) && milestones.size() > 1 &&
           std::ranges::all_of(milestones, &RewardData::IsSound);
  }
};
