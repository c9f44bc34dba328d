#pragma once

#include "engine/object/Action.h"

// The special offer. There is none yet.
class SpecialOfferManager {
 public:
  static bool CanShowBtn(int& secondsLeft) {
    secondsLeft = 0;
    return false;
  }
  static void CheckReshowPack() {}
  static Action<> CanAutoPopup() { return {}; }
};
