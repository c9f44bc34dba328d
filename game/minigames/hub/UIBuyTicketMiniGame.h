#pragma once

#include "engine/canvas/Text.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// Sells tickets of the mini-games: for gems, for stones, or for a video.
class UIBuyTicketMiniGame : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIBuyTicketMiniGame;

  Ref<Button> btnGem, btnStone, btnAds;
  Ref<Text> txtMessage, txtPriceGem, txtPriceStone, txtNumGem, txtNumAds;

  void InitEvents() override;
  void OnShow() override;

  FIELDS(UIBuyTicketMiniGame, btnGem, btnStone, btnAds, txtMessage, txtPriceGem, txtPriceStone, txtNumGem,
         txtNumAds)

 private:
  void ShowRoom();
  void OnClickBtnGem();
  void OnClickBtnStone();
  void OnClickBtnAds();
  void OfferStones();
  bool isBought_ = false;  // a second tap while it closes buys nothing
};
