#pragma once

namespace GamePlay {
struct LevelDataCount;
}

namespace EventOcean::MissionTab {

// The missions of the ocean event. It never runs yet, so nothing counts.
class MissionManager {
 public:
  static void CountBoostUse(int) {}
  static void CountDailyTaskCompleted(int) {}
  static void CountGemSpent(int) {}
  static void CountWatchAds() {}
  static void OnGameWinEvent(const GamePlay::LevelDataCount&) {}
};

}  // namespace EventOcean::MissionTab
