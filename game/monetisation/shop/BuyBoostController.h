#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/data/tables/TableBooster.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// Sells one pack of one booster for gems.
class BuyBoostController : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIBuyBoost;

  Ref<Text> txtTitle, txtQuantity, txtDes, txtPrice;
  Ref<Image> imgIcon;
  Ref<Button> btnBuy;
  BoostData boostData;

  void InitEvents() override;
  void OnShow() override;
  void OnClickBtnOutSide() override { OnClickBtnClose(); }

  void Init(BoostType type);

  FIELDS(BuyBoostController, txtTitle, txtQuantity, txtDes, txtPrice, imgIcon, btnBuy)

 private:
  void OnClickBtnBuy();
  void Buy();
  bool isBought_ = false;  // a second tap while it closes buys nothing
};
