/*
 * A refill popup that leaves the buttons, the payment and the message to its base, and supplies
 * the Refill to sell and its own step on opening.
 */
#pragma once

#include "game/monetisation/shop/RefillPopup.h"
#include "game/ui/popups/UIConstants.h"

// Sells lives.
class BuyHeartController : public RefillPopup {
 public:
  static constexpr const char* Path = UIConstants::UIBuyHeart;

  void OnShow() override;

 protected:
  Refill GetRefill() const override;
};
