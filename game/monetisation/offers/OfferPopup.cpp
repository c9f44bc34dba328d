/*
 * Holds what the offers share: the rule that lets one of them open by itself per map visit, and a
 * popup that fills in price, rewards and countdown. ShowProduct keeps the product and the sale for
 * UpdatePrice, which runs again on each store event, so a price that arrives late still reaches
 * the texts.
 */
#include "game/monetisation/offers/OfferPopup.h"

#include "game/map/MapController.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/ui/popups/PopupManager.h"

Action<> OneOfAVisit(Action<> open, NeedsStore needsStore) {
  // The choice falls when the action runs, not when it is made. The store is tested first, so an
  // offer without it doesn't use up the visit's place. One that is turned away hands the turn back
  // to PopupManager; with no map there is no place to take, and it opens.
  return [=] {
    MapController* map = MapController::Instance();
    // Without the store there are no prices, and nothing can be bought for money.
    bool lacksStore = needsStore == NeedsStore::Yes && !IAPManager::Instance().IsInitialized();
    if (lacksStore || (map && !map->TakePlaceOfOffer()))
      return PopupManager::Instance().CheckShowMapAutoPopup();
    open();
  };
}

void OfferPopup::InitEvents() {
  btnBuy->AddListener({this, &OfferPopup::OnClickBtnBuy});
  IAPManager::onIAPEvent.Add({this, &OfferPopup::UpdatePrice});
}

void OfferPopup::ShowProduct(const std::string& productId, int sale) {
  productId_ = productId;
  sale_ = sale;
  txtSale->SetText("-" + std::to_string(sale) + "%");
  loyaltyTag->SetData(productId);
  UpdatePrice();
}

void OfferPopup::UpdatePrice() {
  IAPData product = IAPManager::Instance().GetIAPData(productId_);
  txtPrice->SetText(product.price);
  // Only a sale from 1 to 99 has an old price; before ShowProduct the sale is 0, so a store event
  // then shows none.
  bool hasOld = product.IsKnown() && sale_ > 0 && sale_ < 100;
  txtPriceOld->node().SetActive(hasOld);
  if (hasOld) txtPriceOld->SetText(OldPrice(product, sale_));
}

std::string OfferPopup::OldPrice(const IAPData& product, int sale) const {
  return IAPManager::GetIAPDataSale(product, sale).price;
}

void OfferPopup::ShowRewards(const std::vector<GameRewardItem>& rewards) {
  constexpr size_t kInRow = 3;
  if (rewards.size() <= kInRow) {  // one row, in the middle of the place for two
    rewardRoot->SetScale(1.18f);
    rewardRoot->SetAnchoredPosition(rewardRoot->AnchoredPosition() - Vec3(0, 110, 0));
  }
  rewardItem->Fill(*rewardRoot, rewards);
}

void OfferPopup::ShowTime(std::function<int()> secondsLeft) {
  bool isRunning = secondsLeft() > 0;
  timeLeft->node().SetActive(isRunning);
  if (isRunning)
    timeLeft->Begin(std::move(secondsLeft), {this, [this] { timeLeft->node().SetActive(false); }});
}

void OfferPopup::Sell(PurchaseData product) {
  Purchase(std::move(product), {.look = {.onClaim = {this, &OfferPopup::OnHideAnimation}, .restId = -1}});
}
