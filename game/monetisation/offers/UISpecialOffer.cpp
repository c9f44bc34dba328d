#include "game/monetisation/offers/UISpecialOffer.h"

#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableOffers.h"
#include "game/monetisation/offers/SpecialOfferManager.h"

COMPONENT(UISpecialOffer);
COMPONENT(SpecialOfferButton);

static const TableSpecialOffer& Offer() { return *TableManager::Instance().tableSpecialOffer; }

void UISpecialOffer::OnShow() {
  OfferPopup::OnShow();
  ShowProduct(Offer().product_id, Offer().sale);
  ShowRewards(Offer().reward);
  ShowTime(&SpecialOfferManager::GetTimeRemain);
  textAllBoost->SetTerm(Offer().text_all_boosts);
}

void UISpecialOffer::OnClickBtnBuy() {
  Sell({.productId = Offer().product_id,
        .price = Offer().price,
        .code = "SPECIAL_OFFER",
        .name = "SPECIAL_OFFER",
        .rewards = Offer().reward,
        .analytic = Json::Map{{"change_type", "BUY_SPECIAL_OFFER"}, {"location", "Map"}}});
}

int SpecialOfferButton::SecondsLeft() {
  txtSale->SetText("-" + std::to_string(Offer().sale) + "%");
  int seconds = 0;
  return SpecialOfferManager::CanShowBtn(seconds) ? seconds : 0;
}
