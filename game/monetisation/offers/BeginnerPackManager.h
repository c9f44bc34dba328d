#pragma once

#include "engine/object/Action.h"

// A large pack at a small price, for players who have paid for something. It follows the special offer.
class BeginnerPackManager {
 public:
  static bool IsUnLock();
  static bool IsBought();
  static int GetTimeRemaining();  // seconds; below 1 before it has begun, and after its end
  static Action<> CanAutoPopup();
  static void CheckReshowPack();
  static void OnBought();
  static bool CanShowButton();
};
