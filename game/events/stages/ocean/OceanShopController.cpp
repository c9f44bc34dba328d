/*
 * Fills the shop tab with one card for each pack and keeps the cards up to date. ShopController
 * sorts the shared pack list and hands each entry to a card, which keeps a copy and reads it from
 * then on. A card has two buttons in one place, one that buys and one that explains why it can't;
 * Refresh picks between them when the card is enabled, after a purchase and at the end of the
 * event.
 */
#include "game/events/stages/ocean/OceanShopController.h"

#include "game/core/EventManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataManager.h"
#include "game/data/DataOcean.h"
#include "game/events/stages/ocean/OceanAPIManager.h"
#include "game/events/stages/ocean/OceanController.h"
#include "game/events/stages/ocean/OceanShopManager.h"
#include "game/monetisation/store/IAPManager.h"

namespace EventOcean::ShopTab {

COMPONENT_AS(IapItem, OceanPack);
COMPONENT_AS(ShopController, OceanShop);

static bool IsPlayed() { return API::APIManager::GetEventTimeLeft() >= 1; }

void IapItem::OnCreate() {
  // The pack is read at the click, so the listener can be added before Init has set it.
  btnBuy->AddListener({this, [this] { ShopManager::Buy(itemConfig_); }});
  btnBuyDis->AddListener({this, &IapItem::OnClickBtnBuyDis});
  // The price is written again on store events, as it may not be known yet when the card is
  // filled.
  IAPManager::onIAPEvent.Add({this, &IapItem::ShowPrice});
  EventManager::Subscribe(this, &IapItem::OnBought);
  EventManager::Subscribe(this, &IapItem::OnEnd);
}

void IapItem::Init(const IapItemConfig& item) {
  itemConfig_ = item;
  saleBanner->SetActive(item.sale > 0);
  I18nExtension::SetTextI18n(txtSale.Get(), "AmazingOcean/txt_sale_off",
                             {{"SALE", std::to_string(item.sale)}});
  rewardRow->SetUIData(item.rewards, false);
  if (loyaltyTag) loyaltyTag->SetData(item.productId);
  ShowPrice();
  Refresh();
}

void IapItem::ShowPrice() {
  std::string price = IAPManager::Instance().GetIAPData(itemConfig_.productId).price;
  txtPrice->SetText(price);
  txtPriceDis->SetText(price);
}

void IapItem::Refresh() {
  // A chance of 3 with 1 bought leaves 2. For kNoLimit the result is not meaningful: the test
  // below lets such a pack through by its chance alone, and the text with the limit is hidden.
  int left = itemConfig_.chance - DataManager::Get().ocean.GetBuyChance(itemConfig_.id);
  bool canBuy = IsPlayed() && ShopManager::IsOfUse(itemConfig_) &&
                (itemConfig_.chance == ShopManager::kNoLimit || left > 0);
  btnBuy->node().SetActive(canBuy);
  btnBuyDis->node().SetActive(!canBuy);
  txtChance->node().SetActive(itemConfig_.chance >= 1);
  I18nExtension::SetTextI18n(txtChance.Get(), "AmazingOcean/txt_iap_buy_limit",
                             {{"LIMIT", std::to_string(std::max(left, 0))}});
}

void IapItem::OnClickBtnBuyDis() {
  const char* why = "AmazingOcean/txt_iap_buy_limit_tip";
  // A later reason replaces an earlier one: the end of the event outranks a pack of no use, and
  // that outranks the limit.
  if (!ShopManager::IsOfUse(itemConfig_)) why = "AmazingOcean/txt_completed";
  if (!IsPlayed()) why = "AmazingOcean/event_finish";
  OceanController::Tip(btnBuyDis->node(), why);
}

void ShopController::OnStart() {
  ShopManager::SortIapItemsByChancesUsed();
  scrollView->Fill("iap_item", ShopManager::iapItems, &IapItem::Init);
}

}  // namespace EventOcean::ShopTab
