#pragma once

#include "engine/canvas/Text.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// Sells lives for gems, or gives some for an advert.
class BuyHeartController : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIBuyHeart;

  Ref<Button> btnBuy, btnWatch;
  Ref<Text> txtCost, txtMessage;

  void InitEvents() override;
  void OnShow() override;

  FIELDS(BuyHeartController, btnBuy, btnWatch, txtCost, txtMessage)

 private:
  void OnClickBtnBuy();
  void OnClickBtnWatch();
  void ShowTime();
};
