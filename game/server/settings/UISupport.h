#pragma once

// Decides when the player is asked to rate the game. What it counts is saved.
class UISupport {
 public:
  static bool CanShowRate();            // enough wins since it was asked last
  static bool CanAutoShowRateReward();  // the gift that comes before the first time
  static void CountPlayRate();          // for each level won
  static void CountShowRate();
  static void ResetCountPlayRate();
  static void SetKeyRate();  // never asks again
  static void SetKeyClaimRate();
  static void SetKeyClaimedFanpage();
};
