/*
 * Declares the popup that offers more time for a photo. Its own OnClickBtnClose replaces that of
 * UIPopup, because leaving without a purchase also closes the photo screen.
 */
#pragma once

#include "game/monetisation/wheels/LoyaltyTagIAP.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/widgets/MoveLine.h"

namespace EventPhotoPuzzle {

// More time for a photo that was not finished, and twice the clovers.
class UITimeBundle : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UITimeBundle;

  Ref<Node> panel, btnOutSideLook;
  Ref<Text> txtTime, txtPrice;
  Ref<Button> btnBuy;
  Ref<MoveLine> flyTime, flyClover;
  OptionalRef<LoyaltyTagIAP> loyaltyTag;

  void InitEvents() override;
  void OnShow() override;
  void OnClickBtnClose() override;
  // A tap outside takes the same way as the close button, so it turns the offer down as well.
  void OnClickBtnOutSide() override { OnClickBtnClose(); }

  FIELDS(UITimeBundle, panel, btnOutSideLook, txtTime, txtPrice, btnBuy, flyTime, flyClover, loyaltyTag)

 private:
  void UpdatePrice();
  void OnClickBtnBuy();
  void ShowBought();
};

}  // namespace EventPhotoPuzzle
