#pragma once

#include <map>
#include <memory>
#include <string>

namespace GamePlay {
struct LevelDataCount;
}

namespace EventHT {

struct EventData;

// The hotel tournament. The server is not asked yet, so none runs.
class APIManager {
 public:
  static inline std::shared_ptr<EventData> eventData;  // none: no event runs

  static void StartGame() {}
  static void ClearAll() { eventData.reset(); }
  static void RefreshUserData() { ClearAll(); }
  static int HasRewardEventId() { return -1; }
  static int GetTimeRemainEvent(int = -1) { return 0; }
  static int GetCurrentScore() { return 0; }
  static std::string GetIconEvent(const EventData*) { return ""; }  // the sprite of what it counts
  static void OnGameWin(const GamePlay::LevelDataCount&, int, bool) {}
  static void TrackDrinkServe(const std::map<std::string, int>&) {}
  static void ClearScore() {}
  static void CheckToGetLeaderBoard() {}
  static bool UnlockFeature() { return false; }
  static inline int scoreCacheAdd = 0;  // not yet shown on the map
  static void CheckAnimAddScoreEventHT(float) {}
};

}  // namespace EventHT
