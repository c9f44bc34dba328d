#pragma once

#include "game/monetisation/shop/RefillPopup.h"
#include "game/ui/popups/UIConstants.h"

// Sells tickets of the mini-games; stones buy one although there is no room for it.
class UIBuyTicketMiniGame : public RefillPopup {
 public:
  static constexpr const char* Path = UIConstants::UIBuyTicketMiniGame;

  Ref<Button> btnStone;
  Ref<Text> txtPriceStone;

  void InitEvents() override;
  void OnShow() override;

  FIELDS(UIBuyTicketMiniGame, btnStone, txtPriceStone)

 protected:
  Refill GetRefill() const override;

 private:
  void OnClickBtnStone();
  void OfferStones();
};
