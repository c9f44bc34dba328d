#pragma once

#include <memory>
#include <string>

namespace EventEndless {

struct EventData;

// The endless challenge. The server is not asked yet, so none runs.
class APIManager {
 public:
  static inline std::shared_ptr<EventData> eventData;  // none: no event runs

  static void StartGame() {}
  static void ClearAll() { eventData.reset(); }
  static void RefreshUserData() { ClearAll(); }
  static int HasRewardEventId() { return -1; }
  static bool UnlockFeature() { return false; }
  static bool HasShowFirstTimeEvent() { return false; }
  static void SetKeyShowFirstTime() {}
  static inline bool cacheWinLevel = false;  // a level was won while the event runs
  static void ResetCacheWinLevel() { cacheWinLevel = false; }
  static void CheckToGetNewLeader() {}
  // The sprite of what the challenge counts.
  static std::string GetIconEvent(const EventData*) { return "coin"; }
};

}  // namespace EventEndless
