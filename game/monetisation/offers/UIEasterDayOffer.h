/*
 * Declares the popup of the Easter offer and its map button. The button also overrides Open,
 * because it asks for a connection before the popup is opened.
 */
#pragma once

#include "game/map/MapButton.h"
#include "game/monetisation/offers/OfferPopup.h"
#include "game/ui/popups/UIConstants.h"

class UIEasterDayOffer : public OfferPopup {
 public:
  static constexpr const char* Path = UIConstants::UIEasterDay;

  void OnShow() override;
  FIELDS(UIEasterDayOffer)

 protected:
  void OnClickBtnBuy() override;
};

class EasterDayButton : public MapButton {
 protected:
  bool CanShow() override;
  int SecondsLeft() override;
  void Open() override;
};
