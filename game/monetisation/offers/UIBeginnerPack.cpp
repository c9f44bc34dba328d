/*
 * Fills the beginner pack's popup and its map button from one table row. On show the base popup is
 * set up first, then product, rewards and countdown are laid over it, and a press on buy hands the
 * same row to Sell. Popup and button read their seconds from the same manager call, so the two
 * clocks agree.
 */
#include "game/monetisation/offers/UIBeginnerPack.h"

#include "game/data/Whereabouts.h"
#include "game/data/tables/TableOffers.h"
#include "game/monetisation/offers/BeginnerPackManager.h"
#include "game/monetisation/store/IAPManager.h"

COMPONENT(UIBeginnerPack);
COMPONENT(BeginnerPackButton);

void UIBeginnerPack::OnShow() {
  OfferPopup::OnShow();
  ShowProduct(TableBeginnerPack::Get().product_id, TableBeginnerPack::Get().sale);
  ShowRewards(TableBeginnerPack::Get().reward);
  ShowTime(&BeginnerPackManager::GetTimeRemaining);
}

std::string UIBeginnerPack::OldPrice(const IAPData& product, int sale) const {
  IAPData before = product;
  // Works back from the reduced price to the full one: at a sale of 20, a price of 4 becomes 4 *
  // 100 / 80 = 5. The sale must stay below 100, since 100 - sale is the divisor.
  before.localizedPrice = before.localizedPrice * 100 / (100 - sale);
  return before.GetPrice();
}

void UIBeginnerPack::OnClickBtnBuy() {
  // The name ends in the current restaurant's number, while the code stays the same wherever the
  // pack is bought.
  Sell({.productId = TableBeginnerPack::Get().product_id,
        .price = TableBeginnerPack::Get().price,
        .code = "BEGINNER_PACK",
        .name = "BEGINNER_PACK_" + std::to_string(GamePlay::Whereabouts::currentRes),
        .rewards = TableBeginnerPack::Get().reward,
        .analytic = Json::Map{{"change_type", "BUY_BEGINNER_PACK"}, {"location", "Map"}}});
}

bool BeginnerPackButton::CanShow() { return BeginnerPackManager::CanShowButton(); }
void BeginnerPackButton::ShowDetails() {
  txtSale->SetText("-" + std::to_string(TableBeginnerPack::Get().sale) + "%");
}
int BeginnerPackButton::SecondsLeft() { return BeginnerPackManager::GetTimeRemaining(); }
