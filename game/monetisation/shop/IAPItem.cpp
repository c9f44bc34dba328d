/*
 * Fills a card from a row of the purchase table, sends its purchase through the open shop and
 * plays what follows the reward box. When that box is claimed, CheckShowRewardBuy2Get1 either
 * refreshes the count or leads through the count to two, the free pack and OnFreePackSeen. Both
 * ways end in OnAllSeen, which subclasses use to go on. isFreePackDue_ holds the sale's mark on
 * the card in between.
 */
#include "game/monetisation/shop/IAPItem.h"

#include "game/core/text/I18nExtension.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/monetisation/offers/EventBuy2Get1Manager.h"
#include "game/monetisation/shop/ShopController.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/monetisation/store/IAPSale.h"
#include "game/ui/UIUtils.h"
#include "game/ui/resources/CommonResources.h"

COMPONENT(IAPItem);
COMPONENT(IAPMiniGameItem);

void IAPItem::OnStart() {
  btnBuy->AddListener({this, &IAPItem::OnClickBtnBuy});
  // The time that the event carries is not needed here; the card asks IAPSale about its own pack.
  EventDispatcher::onBuy2Get1Update.Add({this, [this](int) { UpdateBuy2Get1Ui(); }});
  // Prices may arrive from the store after the card was filled, so the label is written again with
  // each such event.
  IAPManager::onIAPEvent.Add({this, &IAPItem::ShowPrice});
}

void IAPItem::Init(const IAPItemData& row) {
  data = row;
  if (!row.rewards.empty()) txtGem->SetText(std::to_string(row.rewards[0].number));
  imgIcon->SetSprite(CommonResources::GetSpriteShopAtlas(row.image));
  ShowPrice();
  loyaltyTag->SetData(row.productId);
  UpdateBuy2Get1Ui();
}

void IAPItem::ShowPrice() { txtPrice->SetText(IAPManager::Instance().GetIAPData(data.productId).price); }

void IAPItem::ShowFace(bool isViewMore) {
  itemRoot->SetActive(!isViewMore);
  viewMore->SetActive(isViewMore);
}

void IAPItem::SetViewMoreAction(Action<> callBack) {
  // Earlier listeners go first, or a card that is set up twice would act twice on one tap.
  btnViewMore->RemoveAllListeners();
  btnViewMore->AddListener(std::move(callBack));
}

// Describes the purchase from the card's row. Which game and account it is for is filled in by
// IAPManager::BuyProduct.
PurchaseData IAPItem::ToBuy(const char* code, const std::string& name, const char* changeType) const {
  return {.productId = data.productId,
          .price = data.price,
          .code = code,
          .name = name,
          .rewards = data.rewards,
          .analytic = Json::Map{{"change_type", changeType},
                                {"detail", data.productId},
                                {"location", GameAnalytics::GetTrackingLocation()}},
          .id = data.id,
          .sale = IAPSale::IdFor(data.id)};
}

void IAPItem::OnClickBtnBuy() {
  // Without an open shop the tap does nothing. The free pack is looked at in onClaim, so its box
  // cannot cover the one just bought.
  if (ShopController* shop = ShopController::Instance())
    shop->BuyProduct(ToBuy("IAP", data.name, "BUY_IAP_GEM"),
                     {.onClaim = {this, &IAPItem::CheckShowRewardBuy2Get1}});
}

void IAPItem::SetTouchBlock(bool isBlocked) {
  if (ShopController* shop = ShopController::Instance()) shop->touchBlock->SetActive(isBlocked);
}

// --- three for two

void IAPItem::UpdateBuy2Get1Ui() {
  bool isForMiniGames = data.item_type == 1;  // those are never on sale
  bool isOn = !isForMiniGames && IAPSale::IsOn(data.id);
  // While a free pack is due the mark stays even if the sale has ended for this pack, since the
  // count to two is played on it.
  salex2Root->SetActive(isOn || isFreePackDue_);
  if (isOn) ShowCount(IAPSale::Count(data.id));
}

void IAPItem::ShowCount(int count) {
  I18nExtension::SetTextI18n(txtCurrentBuyCount.Get(), "Shop/buy2get1_number",
                             {{"NUM1", std::to_string(count)}, {"NUM2", "2"}});
}

void IAPItem::CheckShowRewardBuy2Get1() {
  // With no free pack to take, the label shows the present count and the card is done. Otherwise
  // OnAllSeen has to wait until the free pack's box was seen.
  if (!IAPSale::TakeFreePack(data.id)) {
    ShowCount(IAPSale::Count(data.id));
    return OnAllSeen();
  }
  // Set before the refresh, which could otherwise hide the label that is about to count.
  isFreePackDue_ = true;
  UpdateBuy2Get1Ui();
  // Lifted again in ShowFreePack, the end of the count, so every way out of the count has to lead
  // there.
  SetTouchBlock(true);
  // Grows for the same 0.8 seconds that the count from 1 to 2 takes; ShowFreePack puts the scale
  // back to 1.
  Tween::Scale(&txtCurrentBuyCount->node(), 1.5f, 0.8f).UseRealTime().SetEase(Ease::InOutQuad);
  UIUtils::CountIntValue(1, 2, 0.8f, {this, &IAPItem::ShowCount}, {this, &IAPItem::ShowFreePack});
}

void IAPItem::ShowFreePack() {
  SetTouchBlock(false);
  txtCurrentBuyCount->node().SetScale(1);
  Rewards::Show(data.rewards, {.onClaim = {this, &IAPItem::OnFreePackSeen},
                               .headerText1 = I18nExtension::GetTextI18n("buy2get1_giftbox_title")});
}

void IAPItem::OnFreePackSeen() {
  // Cleared before the refresh, so that the mark depends on the sale alone again.
  isFreePackDue_ = false;
  UpdateBuy2Get1Ui();
  OnAllSeen();
}

// --- mini-games

void IAPMiniGameItem::Init(const IAPItemData& row) {
  IAPItem::Init(row);
  imgIconSmall->SetSprite(CommonResources::GetSpriteCommonAtlas(row.image_small));
}

// Passes no onClaim, so the steps of the three-for-two sale do not follow this box.
void IAPMiniGameItem::OnClickBtnBuy() {
  TopBarConfig bar{.regionId = -1,
                   .showGem = true,
                   .showCoin = true,
                   .showAllBoost = true,
                   .showRuby = true,
                   .showStone = true};
  if (ShopController* shop = ShopController::Instance())
    shop->BuyProduct(ToBuy("IAP_MINIGAME", data.name, "BUY_MINI_GAME_PACK"), {.topBar = bar});
}
