#include "game/monetisation/offers/UIBeginnerPack.h"

#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableOffers.h"
#include "game/gameplay/Whereabouts.h"
#include "game/monetisation/offers/BeginnerPackManager.h"
#include "game/monetisation/store/IAPManager.h"

COMPONENT(UIBeginnerPack);
COMPONENT(BeginnerPackButton);

static const TableBeginnerPack& Offer() { return *TableManager::Instance().tableBeginnerPack; }

void UIBeginnerPack::OnShow() {
  OfferPopup::OnShow();
  ShowProduct(Offer().product_id, Offer().sale);
  ShowRewards(Offer().reward);
  ShowTime(&BeginnerPackManager::GetTimeRemaining);
}

std::string UIBeginnerPack::OldPrice(const IAPData& product, int sale) const {
  IAPData before = product;
  before.localizedPrice = before.localizedPrice * 100 / (100 - sale);
  return before.GetPrice();
}

void UIBeginnerPack::OnClickBtnBuy() {
  Sell({.productId = Offer().product_id,
        .price = Offer().price,
        .code = "BEGINNER_PACK",
        .name = "BEGINNER_PACK_" + std::to_string(GamePlay::Whereabouts::currentRes),
        .rewards = Offer().reward,
        .analytic = Json::Map{{"change_type", "BUY_BEGINNER_PACK"}, {"location", "Map"}}});
}

bool BeginnerPackButton::CanShow() { return BeginnerPackManager::CanShowButton(); }
void BeginnerPackButton::ShowDetails() { txtSale->SetText("-" + std::to_string(Offer().sale) + "%"); }
int BeginnerPackButton::SecondsLeft() { return BeginnerPackManager::GetTimeRemaining(); }
