#pragma once

#include <vector>

#include "game/data/tables/TableOcean.h"

namespace GamePlay {
struct LevelDataCount;
}

namespace EventOcean::MissionTab {

// The missions of the ocean event: they count what the player does all over the game. Each step is claimed by
// hand; what went beyond its goal counts for the next.
class MissionManager {
 public:
  static inline std::vector<MissionItemConfig> missions;

  static void CountBoostUse(int numBoost) { Count(MissionCountType::USE_BOOST, numBoost); }
  static void CountGuestServed(int guestServed) { Count(MissionCountType::SERVE_GUEST, guestServed); }
  static void CountWatchAds() { Count(MissionCountType::WATCH_ADS, 1); }
  static void CountCoinComboEarned(int coins) { Count(MissionCountType::EARN_COIN_COMBO, coins); }
  static void CountWinLevelWithSpecificConditions() { Count(MissionCountType::WIN_SPECIFIC_CONDITIONS, 1); }
  static void CountDailyTaskCompleted(int tasks) { Count(MissionCountType::COMPLETE_DAILY_TASK, tasks); }
  static void CountGemSpent(int gemSpent) { Count(MissionCountType::SPEND_GEM, gemSpent); }
  static void OnGameWinEvent(const GamePlay::LevelDataCount& level);

  static bool CanAddScore();  // the player has met the event
  static bool CanClaim(const MissionItemConfig& mission);
  static bool HasUnclaimedMission();
  static void SortMissionItemsByCompletion();
  // Grants the rewards of the step that was reached; false when none was.
  static bool Claim(const MissionItemConfig& mission);
  static void ClaimAll();  // for the run's end

 private:
  static void Count(MissionCountType type, int amount);
};

}  // namespace EventOcean::MissionTab
