#pragma once

#include <memory>

namespace EventReplay {

struct EventData;

// The player's own place in the event.
struct MeData {
  int total_score = 0;
};

// The event of levels that are played again. The server is not asked yet, so none runs.
class APIManager {
 public:
  static inline std::shared_ptr<EventData> eventData;  // none: no event runs

  static void StartGame() {}
  static void ClearAll() { eventData.reset(); }
  static void RefreshUserData() { ClearAll(); }
  static int HasRewardEventId() { return -1; }
  static int GetTimeRemainEvent(int = -1) { return 0; }
  static void OnGameWin(bool) {}
  static const MeData* GetCurrentMeData() { return nullptr; }
  static bool UnlockFeature() { return false; }
  static bool HasShowFirstTimeEvent() { return false; }
  static void SetKeyShowFirstTime() {}
};

}  // namespace EventReplay
