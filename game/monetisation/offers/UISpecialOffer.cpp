/*
 * Fills the special offer's popup from its table row, after the base popup has been set up, and
 * sells that same row. The map button takes its visibility and its time from one manager call.
 */
#include "game/monetisation/offers/UISpecialOffer.h"

#include "game/data/tables/TableOffers.h"
#include "game/monetisation/offers/SpecialOfferManager.h"

COMPONENT(UISpecialOffer);
COMPONENT(SpecialOfferButton);

void UISpecialOffer::OnShow() {
  OfferPopup::OnShow();
  ShowProduct(TableSpecialOffer::Get().product_id, TableSpecialOffer::Get().sale);
  ShowRewards(TableSpecialOffer::Get().reward);
  ShowTime(&SpecialOfferManager::GetTimeRemain);
  textAllBoost->SetTerm(TableSpecialOffer::Get().text_all_boosts);
}

void UISpecialOffer::OnClickBtnBuy() {
  Sell({.productId = TableSpecialOffer::Get().product_id,
        .price = TableSpecialOffer::Get().price,
        .code = "SPECIAL_OFFER",
        .name = "SPECIAL_OFFER",
        .rewards = TableSpecialOffer::Get().reward,
        .analytic = Json::Map{{"change_type", "BUY_SPECIAL_OFFER"}, {"location", "Map"}}});
}

int SpecialOfferButton::SecondsLeft() {
  txtSale->SetText("-" + std::to_string(TableSpecialOffer::Get().sale) + "%");
  // The manager writes the remaining seconds into this variable; when the button may not be shown,
  // 0 is returned whatever was written.
  int seconds = 0;
  return SpecialOfferManager::CanShowBtn(seconds) ? seconds : 0;
}
