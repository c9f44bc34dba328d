#pragma once

#include "engine/object/Action.h"
#include "game/data/OfPlayer.h"

// The pack that is sold at Easter, by the server's clock.
class EasterDayManager {
 public:
  static inline bool autoPopupCalled = false;  // it has shown itself since the login
  OF_PLAYER(autoPopupCalled);

  static int GetTimeRemaining();  // seconds; -1 without an end
  static int GetTimeStart();
  static bool IsBought();
  static void OnBuy();
  // Once it has shown itself.
  static bool CanShowButton();
  static Action<> CanAutoPopup();
};
