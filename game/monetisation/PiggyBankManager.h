#pragma once

#include "engine/object/Action.h"

// The piggy bank that fills with won levels. It is not there yet.
class PiggyBankManager {
 public:
  static inline int addedValue = 0;   // by the last won level
  static inline int cachedScore = 0;  // not yet shown on the map

  static bool IsUnLock() { return false; }
  static bool IsFull() { return false; }
  static bool CanShowPiggyBankButton() { return false; }
  static int GetCurrentAmount() { return 0; }
  static int GetTimeRemaining() { return -1; }
  static void AddAmount(bool) {}
  static void CheckShowAnimAddScore(float) {}
  static void CheckPushNotification() {}
  static Action<> CanAutoPiggyBankPopup() { return {}; }
};
