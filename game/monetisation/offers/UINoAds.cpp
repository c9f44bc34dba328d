/*
 * Sells two packs side by side in one popup and keeps the map button in step with the time the
 * offer has left. On show the popup hands each item its product, rewards and price; from then on
 * an item refreshes its price and buys by itself. After a purchase a message box thanks the
 * player, and answering it closes the popup.
 */
#include "game/monetisation/offers/UINoAds.h"

#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableAdRewards.h"
#include "game/monetisation/offers/NoAdsManager.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/MessageBoxData.h"

COMPONENT(NoAdsItem);
COMPONENT(UINoAds);
COMPONENT(NoAdsButton);

void UINoAds::OnShow() {
  UIPopup::OnShow();
  noAdsPack1->Init(TableNoAds::Get().product_id_pack1, TableNoAds::Get().reward_pack1,
                   TableNoAds::Get().price_pack1);
  noAdsPack2->Init(TableNoAds::Get().product_id_pack2, TableNoAds::Get().reward_pack2,
                   TableNoAds::Get().price_pack2);
  txtSale->SetText("-" + std::to_string(TableNoAds::Get().sale) + "%");
  // Gives 0 as soon as the button may no longer be shown, so the countdown ends then even if
  // timeRemaining still holds seconds.
  timeLeft->Begin([] { return NoAdsManager::CanShowButton() ? NoAdsManager::timeRemaining : 0; },
                  {this, [this] { timeLeft->txtTime->SetTerm("txt_finish"); }});
}

void NoAdsItem::OnStart() {
  btnBuy->AddListener({this, &NoAdsItem::OnClickBtnBuy});
  IAPManager::onIAPEvent.Add({this, &NoAdsItem::UpdatePrice});
}

void NoAdsItem::Init(const std::string& productId, const std::vector<GameRewardItem>& reward,
                     float productPrice) {
  // Everything a purchase needs is gathered here once, so the press on buy only has to pass it on.
  // The tracking location is therefore the one at the time of Init.
  product_ = {.productId = productId,
              .price = productPrice,
              .code = "NO_ADS_PACK",
              .name = "NO_ADS_PACK",
              .rewards = reward,
              .analytic = Json::Map{{"change_type", "NO_ADS_PACK"},
                                    {"detail", productId},
                                    {"location", GameAnalytics::GetTrackingLocation()}}};
  rewardItem->Fill(*rewardRoot, reward);
  rewardRoot->SetActive(!reward.empty());  // or the picture would not stand in the middle
  loyaltyTag->SetData(productId);
  UpdatePrice();
}

void NoAdsItem::UpdatePrice() {
  IAPData price = IAPManager::Instance().GetIAPData(product_.productId);
  txtPrice->SetText(price.price);
  std::string before = IAPManager::GetIAPDataSale(price, TableNoAds::Get().sale).price;
  // An empty old price hides its label.
  txtPriceOld->node().SetActive(!before.empty());
  txtPriceOld->SetText(before);
}

static void TellBought() {
  Action<> leave = [] {
    // The popup may already be gone when the box is answered, so it is looked up at that moment
    // instead of being captured.
    if (UINoAds* popup = UINoAds::Instance()) popup->OnClickBtnClose();
  };
  MessageBoxData box;
  box.title = "no_ads_popup_buy_success_title";
  box.message = "no_ads_popup_buy_success_content";
  box.yesText = "no_ads_popup_buy_success_button";
  // Confirming, closing and tapping outside all lead to the same action, so the popup does not
  // stay behind whichever way the box is left.
  box.chooseYes = box.chooseClose = box.chooseOutside = leave;
  UIUtils::ShowMsgBox(box);
}

void NoAdsItem::OnClickBtnBuy() {
  // Without rewards there is no box after which it could be told.
  Action<> tell = &TellBought;
  // With rewards the message waits until they are claimed; without them it follows the purchase
  // directly.
  if (product_.rewards.empty())
    Purchase(product_, {.onSucess = tell});
  else
    Purchase(product_, {.look = {.onClaim = tell, .restId = -1}});
}

void NoAdsButton::CatchUp() {
  bool isShown = NoAdsManager::CanShowButton();
  // Reports the end once, on the change from shown to hidden. A button that was hidden from the
  // start reports nothing, because wasShown_ begins as false.
  if (wasShown_ && !isShown) NoAdsManager::OnExpried();
  wasShown_ = isShown;
}

// Uses the answer stored by CatchUp, so CatchUp has to run first for the seconds to be current.
int NoAdsButton::SecondsLeft() { return wasShown_ ? NoAdsManager::timeRemaining : 0; }

void NoAdsButton::Open() { NoAdsManager::OpenPopup(); }
