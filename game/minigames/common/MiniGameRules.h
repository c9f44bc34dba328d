#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "game/ui/GameRewardItem.h"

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

// An offer to go on: its price grows with each one bought in a run.
struct OfferTerms {
  std::vector<int> prices;  // in gems; the last one repeats
  int adverts = 0;          // how many may be had for a video

  int PriceAfter(int bought) const {
    return prices.empty() ? 0 : prices[std::min(static_cast<size_t>(std::max(0, bought)), prices.size() - 1)];
  }
};

// A score of a run, and what reaching it pays.
struct RewardData {
  int goal_score = 0;
  std::vector<GameRewardItem> rewards;
  FIELDS(RewardData, goal_score, rewards)
};

// What a game's own data file says about the things that all of them have.
struct MiniGameRules {
  OfferTerms secondChance, moreTime;
  std::vector<RewardData> milestones;  // in rising order
};
