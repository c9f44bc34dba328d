/*
 * Declares the popup and the map button of the beginner pack, which share no state and meet in the
 * manager and the table. The popup overrides how the old price is worked out; the button adds a
 * sale label.
 */
#pragma once

#include "game/map/MapButton.h"
#include "game/monetisation/offers/OfferPopup.h"
#include "game/ui/popups/UIConstants.h"

class UIBeginnerPack : public OfferPopup {
 public:
  static constexpr const char* Path = UIConstants::UIBeginnerPack;

  void OnShow() override;
  FIELDS(UIBeginnerPack)

 protected:
  void OnClickBtnBuy() override;
  // To the cent, also where prices are whole.
  std::string OldPrice(const IAPData& product, int sale) const override;
};

class BeginnerPackButton : public MapButton {
 public:
  Ref<Text> txtSale;

  FIELDS(BeginnerPackButton, txtSale)

 protected:
  bool CanShow() override;
  void ShowDetails() override;
  int SecondsLeft() override;
};
