/*
 * Declares the savings popup, which holds no pack or amount of its own: its methods ask the
 * manager each time. Its fields are scene references alone, so a change in the manager shows up at
 * the next refresh.
 */
#pragma once

#include "engine/canvas/Image.h"
#include "game/monetisation/wheels/LoyaltyTagIAP.h"
#include "game/ui/messages/UIPiggyBankInfor.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/widgets/Countdown.h"

// The piggy bank: what is in it, from when on it can be opened, and for how much.
class UIPiggyBank : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIPiggyBank;

  // btnBuy and btnBuyDis take turns, depending on whether the unlock amount is reached; both carry
  // the same price, in txtPrice and txtPriceDis.
  Ref<Button> btnBuy, btnBuyDis, btnInfor;
  Ref<Text> txtPrice, txtPriceDis, txtPriceOld, txtSale, txtQuantity, txtGemAddNormal, txtGemAddHard;
  Ref<Text> txtUnlockAmount, txtMaxAmount, txtState;
  // markUnlock is moved along the bar to the unlock amount; saleTag is hidden when there is no
  // sale.
  Ref<Node> markUnlock, saleTag;
  Ref<Image> imgProgress;
  Ref<Countdown> timeLeft;
  Ref<LoyaltyTagIAP> loyaltyTag;
  Ref<UIPiggyBankInfor> uiPiggyBankInfor;

  void InitEvents() override;
  void OnShow() override;

  FIELDS(UIPiggyBank, btnBuy, btnBuyDis, btnInfor, txtPrice, txtPriceDis, txtPriceOld, txtSale, txtQuantity,
         txtGemAddNormal, txtGemAddHard, txtUnlockAmount, txtMaxAmount, txtState, markUnlock, saleTag,
         imgProgress, timeLeft, loyaltyTag, uiPiggyBankInfor)

 private:
  void UpdatePrice();
  void ShowTime();
  void OnClickBtnBuy();
  void OnClickBtnBuyDis();
  void ShowItemInfor() { uiPiggyBankInfor->Open(); }
};
