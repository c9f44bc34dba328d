#pragma once

// Decides when the player is asked to rate the game. Wins are not counted yet, so nobody is asked.
class UISupport {
 public:
  static void CountPlayRate() {}
  static void CountShowRate() {}
  static void ResetCountPlayRate() {}
  static bool CanShowRate() { return false; }
  static bool CanAutoShowRateReward() { return false; }
};
