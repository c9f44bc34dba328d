#pragma once

#include "game/core/OfDevice.h"

// Whether the player has agreed to adverts: the answers to the consent form, read afresh each time.
class AdConsent {
 public:
  static constexpr const char* WINS_SINCE_SHOWN = "LAST_TIME_SHOW_CMP_LV_COUNT";
  OF_DEVICE(WINS_SINCE_SHOWN);

  static bool CanShowAds();  // such as are not chosen for the player
  static bool CanShowPersonalizedAds();
  static bool IsGiven() { return CanShowAds() || CanShowPersonalizedAds(); }
  // The remote configuration may do without.
  static bool IsNeeded();
  // What the advert service is told.
  static bool GetConsentValue();

  // Asks at the first start, and then only after some won levels and some time.
  static bool CheckShowCMP();
  static void NoteShown();
};
