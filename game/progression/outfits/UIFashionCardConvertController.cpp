/*
 * Shows the missing cards with their price in gems, and runs the caller's purchase when the player
 * agrees.
 */
#include "game/progression/outfits/UIFashionCardConvertController.h"

namespace Fashion {

COMPONENT(UIFashionCardConvertController);

void UIFashionCardConvertController::Init(int missing, int gems, int cards, Action<> onBuy) {
  txtMissing->SetText(std::to_string(missing));
  txtCard->SetText(std::to_string(cards));
  txtGem->SetText(std::to_string(gems));
  onBuy_ = std::move(onBuy);
}

void UIFashionCardConvertController::OnClickBtnBuy() {
  // Locked before the purchase runs, so a second tap cannot start another.
  btnBuy->SetInteractable(false);
  onBuy_();
  OnClickBtnClose();
}

}  // namespace Fashion
