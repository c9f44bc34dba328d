/*
 * Draws a savings bank of gems and sells its contents. On show the current pack and amount decide
 * the texts, the bar, the unlock mark and which of two buttons is active: one buys, the other
 * explains how much is missing and leads to play. The pack is fetched anew by each step and may be
 * absent, in which case that step does nothing.
 */
#include "game/monetisation/offers/UIPiggyBank.h"

#include <algorithm>

#include "game/core/text/I18nExtension.h"
#include "game/data/tables/TablePiggyBank.h"
#include "game/map/UIMap.h"
#include "game/monetisation/offers/PiggyBankManager.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"

COMPONENT(UIPiggyBank);

void UIPiggyBank::InitEvents() {
  btnBuy->AddListener({this, &UIPiggyBank::OnClickBtnBuy});
  btnBuyDis->AddListener({this, &UIPiggyBank::OnClickBtnBuyDis});
  btnInfor->AddListener({this, &UIPiggyBank::ShowItemInfor});
  // A store event can come at any time while the screen exists, so UpdatePrice looks up the pack
  // again and does not rely on OnShow.
  IAPManager::onIAPEvent.Add({this, &UIPiggyBank::UpdatePrice});
}

void UIPiggyBank::OnShow() {
  UIPopup::OnShow();
  const PiggyBankData* pack = PiggyBankManager::GetCurrentPackData();
  if (!pack) return;
  int amount = PiggyBankManager::GetCurrentAmount();
  bool canOpen = amount >= pack->unlock_amount;
  // At least 1, so that a pack with a maximum of 0 does not cause a division by zero below.
  float whole = static_cast<float>(std::max(1, pack->max_amount));
  txtQuantity->SetText(std::to_string(amount));
  txtGemAddNormal->SetText("+" + std::to_string(pack->add_amount));
  txtGemAddHard->SetText("+" + std::to_string(pack->add_amount_hard_lvl));
  txtUnlockAmount->SetText(std::to_string(pack->unlock_amount));
  txtMaxAmount->SetText(std::to_string(pack->max_amount));
  // With 30 gems of at most 120 the bar is filled to 0.25.
  imgProgress->SetFill(static_cast<float>(amount) / whole);
  float open = static_cast<float>(pack->unlock_amount) / whole;
  // Both anchors get the same point, which pins the mark to a share of the bar's width: unlocking
  // at 60 of 120 puts it at 0.5, on the same scale as the fill.
  markUnlock->SetAnchors({open, 0.5f}, {open, 0.5f});
  // Full is asked first, because a full bank can usually be opened too and would otherwise read as
  // merely open.
  txtState->SetTerm(PiggyBankManager::IsFull() ? "Piggy/full" : canOpen ? "Piggy/open" : "Piggy/fill");
  int sale = PiggyBankManager::GetSale();
  saleTag->SetActive(sale > 0);
  I18nExtension::SetTextI18n(txtSale.Get(), "piggy_bank_sale", {{"SALE", std::to_string(sale)}});
  // Exactly one of the two buttons is active. Reaching the unlock amount is enough: at 60 of 60
  // the bank can be bought.
  btnBuy->node().SetActive(canOpen);
  btnBuyDis->node().SetActive(!canOpen);
  loyaltyTag->SetData(pack->product_id);
  UpdatePrice();
  ShowTime();
}

void UIPiggyBank::ShowTime() {
  // Without time left the clock is hidden and not started, so its end action can't close a popup
  // that has just opened.
  bool isGoing = PiggyBankManager::GetTimeRemaining() > 0;
  timeLeft->node().SetActive(isGoing);
  if (isGoing) timeLeft->Begin(&PiggyBankManager::GetTimeRemaining, {this, &UIPiggyBank::OnClickBtnClose});
}

void UIPiggyBank::UpdatePrice() {
  const PiggyBankData* pack = PiggyBankManager::GetCurrentPackData();
  if (!pack) return;
  IAPData product = IAPManager::Instance().GetIAPData(pack->product_id);
  txtPrice->SetText(product.price);
  txtPriceDis->SetText(product.price);
  int sale = PiggyBankManager::GetSale();
  // Without a sale the old price stays empty, and the empty text hides its label.
  std::string before = sale > 0 ? IAPManager::GetIAPDataSale(product, sale).price : "";
  txtPriceOld->node().SetActive(!before.empty());
  txtPriceOld->SetText(before);
}

void UIPiggyBank::OnClickBtnBuy() {
  const PiggyBankData* pack = PiggyBankManager::GetCurrentPackData();
  if (!pack) return;
  // The gems are counted at the press, not taken from the amount drawn by OnShow. The popup closes
  // once they have been claimed.
  Purchase({.productId = pack->product_id,
            .price = pack->price,
            .code = "PIGGY_BANK",
            .name = "PIGGY_BANK",
            .rewards = {{RewardType::Gem, PiggyBankManager::GetCurrentAmount()}},
            .analytic = Json::Map{{"change_type", "BUY_PIGGY_BANK"}, {"detail", pack->product_id}},
            .id = PiggyBankManager::GetNumber()},
           {.look = {.onClaim = {this, &UIPiggyBank::OnClickBtnClose}, .restId = -1}});
}

void UIPiggyBank::OnClickBtnBuyDis() {
  const PiggyBankData* pack = PiggyBankManager::GetCurrentPackData();
  if (!pack) return;
  MessageBoxData box;
  box.title = "piggy_bank_notice_title";
  box.message = "piggy_bank_notice_content";
  box.yesText = "piggy_bank_notice_button";
  // The gems still missing: with 60 needed and 45 saved the box says 15. The button leading here
  // is shown while the amount is below the unlock amount, so the number starts above 0.
  box.msgI18n_params = {{"NUM", std::to_string(pack->unlock_amount - PiggyBankManager::GetCurrentAmount())}};
  box.chooseYes = {this, [this] {
                     OnClickBtnClose();
                     // The popup is closed before play is started, and the map is checked because
                     // it may not exist where the box is answered.
                     if (UIMap* map = UIMap::Instance()) map->OnClickBtnPlay();
                   }};
  UIUtils::ShowMsgBox(box);
}
