/*
 * Declares the special offer's popup and map button. The button has no CanShow of its own; its
 * override of SecondsLeft answers for both time and visibility.
 */
#pragma once

#include "game/map/MapButton.h"
#include "game/monetisation/offers/OfferPopup.h"
#include "game/ui/popups/UIConstants.h"

class UISpecialOffer : public OfferPopup {
 public:
  static constexpr const char* Path = UIConstants::UISpecialOffer;

  Ref<Text> textAllBoost;

  void OnShow() override;
  FIELDS(UISpecialOffer, textAllBoost)

 protected:
  void OnClickBtnBuy() override;
};

class SpecialOfferButton : public MapButton {
 public:
  Ref<Text> txtSale;

  FIELDS(SpecialOfferButton, txtSale)

 protected:
  int SecondsLeft() override;
};
