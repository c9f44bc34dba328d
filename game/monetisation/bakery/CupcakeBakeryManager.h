#pragma once

struct CapacityLevel;

// The bakery's clock and its store. It bakes while the player is away, and does not care what is done to the
// device's clock.
class CupcakeBakeryManager {
 public:
  // --- the oven
  static int GetTimeRemaining();  // seconds until the batch is done; below 1 it can be taken out
  static void SetBakingTime();    // starts a batch unless one is in the oven
  static void ResetTimer();
  // The gems for which it can be taken out now.
  static int GetGemToSkip();

  // --- the store. Its size is bought step by step.
  static int GetStock();
  static const CapacityLevel& GetStep(int ahead = 0);  // the last one at most
  static bool IsLastStep();
  static bool IsNextStepTooSmall();  // for what the player has: nothing more would fit
  static int GetRoom();
  // How many of a batch fit.
  static int GetCakesToAdd();

  // Both take the gems, if there are enough, and do the rest in the same frame. False: nothing has changed.
  static bool Collect();
  static bool UpgradeCapacity();

  static void CheckPushNotification();
};
