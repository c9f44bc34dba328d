#pragma once

#include "engine/canvas/Text.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace Fashion {

// Offers gems for the cards that an outfit is short of.
class UIFashionCardConvertController : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIFashionCardConvert;

  Ref<Button> btnBuy;
  Ref<Text> txtMissing, txtCard, txtGem;

  void InitEvents() override { btnBuy->AddListener({this, &UIFashionCardConvertController::OnClickBtnBuy}); }
  void Init(int missing, int gems, int cards, Action<> onBuy);

  FIELDS(UIFashionCardConvertController, btnBuy, txtMissing, txtCard, txtGem)

 private:
  void OnClickBtnBuy();
  Action<> onBuy_;
};

}  // namespace Fashion
