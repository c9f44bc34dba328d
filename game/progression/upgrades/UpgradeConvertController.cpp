/*
 * Fills the offer popup with its amounts and the restaurant's coin icon, then runs the given
 * callback once the player accepts. Without an open upgrade screen there is no region to ask for,
 * and the coin images are left alone.
 */
#include "game/progression/upgrades/UpgradeConvertController.h"

#include "game/progression/upgrades/UpgradeController.h"
#include "game/ui/resources/CommonResources.h"

COMPONENT(UpgradeConvertController);

void UpgradeConvertController::Init(int coinNeed, int gemConvert, int coinConvert, Action<> callBack) {
  onBuyCallBack = std::move(callBack);
  txtCoinYouNeed->SetText(std::to_string(coinNeed));
  txtGem->SetText(std::to_string(gemConvert));
  txtCoin->SetText(std::to_string(coinConvert));
  const UpgradeController* screen = UpgradeController::Instance();
  for (const auto& coin : {imgCoin, imgCoin2, imgCoin3})
    if (screen) coin->SetSprite(CommonResources::LoadIconCoin(screen->upgradeArgs.regionId));
}

void UpgradeConvertController::OnClickBtnBuy() {
  // Switched off before the callback, so a second tap cannot buy again while the popup closes.
  btnBuy->SetInteractable(false);
  onBuyCallBack();
  OnClickBtnClose();
}
