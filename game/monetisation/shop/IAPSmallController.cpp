/*
 * Opens when gems are short: Init keeps the full price, picks up to two packs from the row whose
 * range holds the missing amount and adds a last card that leads to the shop. Changes of the
 * balance update the missing amount through ShowMissing. After a purchase the cards, IAPSmallItem,
 * use the claim steps of IAPItem and end in GoBackIfEnough, which closes the popup once the price
 * can be paid.
 */
#include "game/monetisation/shop/IAPSmallController.h"

#include <algorithm>

#include "engine/object/World.h"
#include "game/core/EventManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/monetisation/offers/EventBuy2Get1Manager.h"
#include "game/monetisation/shop/SHOP_TAB.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(IAPSmallController);
COMPONENT(IAPSmallItem);

// Looks up the pack recommended at this place, counted from 0. Null means that the row has no such
// place or that the table has no pack with that id. The pointer leads into the table, so nobody
// has to free it.
static const IAPItemData* FindPack(const IAPSmallData& row, size_t place) {
  const auto& packs = TableIAPItem::Get().configs;
  if (place >= row.pack_recommend.size()) return nullptr;
  auto found = std::ranges::find(packs, row.pack_recommend[place], &IAPItemData::id);
  return found == packs.end() ? nullptr : &*found;
}

void IAPSmallController::InitEvents() {
  EventManager::Subscribe(this, &IAPSmallController::ShowMissing);
  EventDispatcher::onBuy2Get1Update.Add({this, &IAPSmallController::UpdateBuy2Get1Ui});
}

void IAPSmallController::OnShow() {
  UIPopup::OnShow();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarShop);
}

void IAPSmallController::Init(int gemNeed) {
  // The price is kept, not the gap, so that the gap can be worked out again after each change: 30
  // missing with 70 at hand gives 100.
  price_ = gemNeed + CurrencyManager::GetGem();
  ShowMissing({});
  const TableIAPSmall& table = TableIAPSmall::Get();
  auto row = std::ranges::find_if(table.configs, [&](const IAPSmallData& range) {
    // The upper end is not part of the range: a row from 0 to 100 takes 99 but leaves 100 to the
    // next.
    return range.gem_need_from <= gemNeed && gemNeed < range.gem_need_to;
  });
  const IAPItemData* first = row == table.configs.end() ? nullptr : FindPack(*row, 0);
  const IAPItemData* second = row == table.configs.end() ? nullptr : FindPack(*row, 1);
  bool hasBought = DataManager::Get().currency.TotalBuyIAP() >= 1;
  // The default pack steps in if no row or pack was found, and also replaces the pack at 0.99 for
  // a player who has bought before.
  if (!first || (hasBought && first->price == 0.99f)) first = &table.default_pack;
  AddCard(first);
  // The default pack may be the same as the second one; comparing ids keeps it from being shown
  // twice.
  if (second && second->id != first->id) AddCard(second);
  // No pack stands for the card that leads to the whole shop.
  AddCard(nullptr);
}

void IAPSmallController::ShowMissing(GemChangeEvent) {
  int missing = price_ - CurrencyManager::GetGem();
  // Hidden at zero and below: with a price of 100 and 120 gems the result is -20.
  txtMissing->node().SetActive(missing > 0);
  I18nExtension::SetTextI18n(txtMissing.Get(), "Shop/missing", {{"NUM", std::to_string(missing)}});
}

void IAPSmallController::GoBackIfEnough() {
  if (CurrencyManager::GetGem() >= price_) OnClickBtnClose();
}

void IAPSmallController::AddCard(const IAPItemData* pack) {
  IAPItem* card = World::Instantiate(iapItem.Get(), itemRoot.Get());
  card->node().SetActive(true);
  // Without a pack the product id stays empty, and GetIAPData answers that with an empty price.
  if (pack) card->Init(*pack);
  card->ShowFace(!pack);
  card->SetViewMoreAction({this, &IAPSmallController::OpenShop});
}

void IAPSmallController::OpenShop() {
  // Closes before the shop is asked for. If the shop already lies below on its gem tab, OpenTab
  // changes nothing and closing is all that is seen.
  OnClickBtnClose();
  UIUtils::OpenShop({}, true, SHOP_TAB::GEM);
}

void IAPSmallController::UpdateBuy2Get1Ui(int timeRemaining) {
  buy2Get1Root->SetActive(timeRemaining > 0);
  if (timeRemaining > 0) txtBuy2Get1Timer->SetText(GameUtils::GetTimeStringFormat(timeRemaining));
}

// Buys directly and not through ShopController, which need not be open while this popup is.
void IAPSmallItem::OnClickBtnBuy() {
  Purchase(ToBuy("SMALL_IAP", "SMALL_IAP", "BUY_IAP_SMALL"),
           {.look = {.onClaim = {this, &IAPSmallItem::CheckShowRewardBuy2Get1}}});
}

// The block has to lie over this popup, not over the shop that the base would look for.
void IAPSmallItem::SetTouchBlock(bool isBlocked) {
  if (IAPSmallController* popup = IAPSmallController::Instance()) popup->touchBlock->SetActive(isBlocked);
}

// Reached after the last box, so the popup does not close under a free pack that is still to be
// shown.
void IAPSmallItem::OnAllSeen() {
  if (IAPSmallController* popup = IAPSmallController::Instance()) popup->GoBackIfEnough();
}

void UIUtils::OpenSmallIAP(int gemNeed) {
  Popups::Open<IAPSmallController>([=](auto& offers) { offers.Init(gemNeed); });
}

// Turns a price into the gap that Init expects: 100 with 70 gems gives 30, and Init adds the 70
// again.
void UIUtils::OfferGems(int price) { OpenSmallIAP(price - CurrencyManager::GetGem()); }
