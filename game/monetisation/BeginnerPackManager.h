#pragma once

#include "engine/object/Action.h"

// The beginner's pack. It is not offered yet.
class BeginnerPackManager {
 public:
  static bool CanShowButton() { return false; }
  static bool IsBought() { return false; }
  static int GetTimeRemaining() { return -1; }
  static void CheckReshowPack() {}
  static Action<> CanAutoPopup() { return {}; }
};
