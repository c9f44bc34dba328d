#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// Offers gems for the coins that an upgrade is short of.
class UpgradeConvertController : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIUpgradeConvert;

  Ref<Button> btnBuy;
  Ref<Text> txtCoinYouNeed, txtCoin, txtGem;
  Ref<Image> imgCoin, imgCoin2, imgCoin3;
  Action<> onBuyCallBack;

  void InitEvents() override { btnBuy->AddListener({this, &UpgradeConvertController::OnClickBtnBuy}); }
  // The coins that are missing, and what is paid instead: so many gems, and the coins that the player has.
  void Init(int coinNeed, int gemConvert, int coinConvert, Action<> callBack);
  void OnClickBtnBuy();

  FIELDS(UpgradeConvertController, btnBuy, txtCoinYouNeed, txtCoin, txtGem, imgCoin, imgCoin2, imgCoin3)
};
