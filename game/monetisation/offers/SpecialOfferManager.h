#pragma once

#include "engine/object/Action.h"
#include "game/data/OfPlayer.h"

// A pack for a day, which comes up by itself. Whoever has never bought anything meets it again some time
// later.
class SpecialOfferManager {
 public:
  static inline bool autoPoupCalled = false;  // in this run
  OF_PLAYER(autoPoupCalled);

  static bool IsBuy();
  static int GetTimeRemain();  // seconds; 0 before it has begun, below that after its end
  static Action<> CanAutoPopup();
  static bool CanShowBtn(int& secondsLeft);
  static void CheckReshowPack();
  static void OnBuy();
  // The beginner's pack is for those who have paid for something.
  static bool CanActiveBeginnerPack();
};
