/*
 * Runs a dated offer: decides when it may appear, opens it on arrival at the map, shows it and
 * records the purchase. The popup comes first and leaves a saved mark, and the map button waits
 * for that mark. Once the purchase handler has saved the bought mark, both popup and button are
 * ruled out by the same check.
 */
#include "game/monetisation/offers/UIEasterDayOffer.h"

#include "game/core/DateTimeUtils.h"
#include "game/core/TimeUtils.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableOffers.h"
#include "game/map/AutoPopup.h"
#include "game/monetisation/offers/EasterDayManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Popups.h"

COMPONENT(UIEasterDayOffer);
COMPONENT(EasterDayButton);

static constexpr const char* kBought = "b_easter_pack";
static constexpr const char* kShown = "sh_easter_pack";

static DataCommon& Saved() { return DataManager::Get().common; }

// Under the number of the server's popups: the map shows one of them on a visit.
MAP_ARRIVAL(AutoPopup::EventPopup, EasterDayManager::CanAutoPopup);
PURCHASED("EASTER_DAY", [](const PurchaseData&) { EasterDayManager::OnBuy(); });

// Gives the seconds from the server's present time to the moment, negative once it has passed.
// Text that can't be parsed gives the caller's fallback instead.
static int SecondsUntil(const std::string& moment, int otherwise) {
  DateTime time;
  return DateTimeUtils::TryParseExact(moment, time) ? time.SecondsSince(TimeUtils::GetStableServerTime())
                                                    : otherwise;
}
// An unreadable end gives -1, which counts as over, so the offer stays away.
int EasterDayManager::GetTimeRemaining() { return SecondsUntil(TableEasterDay::Get().time_end, -1); }
// An unreadable start gives 9999, which counts as still to come, so the popup does not open by
// itself.
int EasterDayManager::GetTimeStart() { return SecondsUntil(TableEasterDay::Get().time_start, 9999); }
bool EasterDayManager::IsBought() { return Saved().GetInt(kBought, 0) == 1; }
void EasterDayManager::OnBuy() {
  // IsBought reads this mark back, and with it set IsOffered turns false for popup and button
  // alike.
  Saved().SetInt(kBought, 1);
  GameAnalytics::TrackEvent("BUY_EASTER_DAY_PACK", {{"product_id", TableEasterDay::Get().product_id}});
}

// Without server time nothing is offered, as the remaining time is measured against it. The start
// is not tested here: CanAutoPopup does that, and the button relies on the mark left by the popup.
static bool IsOffered() {
  return TimeUtils::useServerTime && TableEasterDay::Get().enable != 0 &&
         GameUtils::IsFeatureUnlocked(TableEasterDay::Get().unlock) && !EasterDayManager::IsBought() &&
         EasterDayManager::GetTimeRemaining() > 0;
}

bool EasterDayManager::CanShowButton() { return IsOffered() && Saved().GetInt(kShown, 0) != 0; }

Action<> EasterDayManager::CanAutoPopup() {
  // An empty action means there is nothing to open on this arrival. A start still 60 seconds away
  // gives 60 > 0 and is held back; at 0 or below the offer has begun.
  if (autoPopupCalled || !IsOffered() || GetTimeStart() > 0) return {};
  return OneOfAVisit([] {
    Popups::Open<UIEasterDayOffer>();
    // Both marks are set when the popup really opens, not when it is merely found possible. This
    // one lives in memory and stops a second opening; the saved one brings out the map button.
    autoPopupCalled = true;
    Saved().SetInt(kShown, 1);
  });
}

bool EasterDayButton::CanShow() { return EasterDayManager::CanShowButton(); }
int EasterDayButton::SecondsLeft() { return EasterDayManager::GetTimeRemaining(); }
void EasterDayButton::Open() {
  GameUtils::HasInternet() ? MapButton::Open() : UIUtils::NoInternetConnection();
}

// --- the screen

void UIEasterDayOffer::OnShow() {
  const TableEasterDay& table = TableEasterDay::Get();
  OfferPopup::OnShow();
  ShowProduct(table.product_id, table.sale);
  I18nExtension::SetTextI18n(txtSale.Get(), "easter_day_sale", {{"SALE", std::to_string(table.sale)}});
  ShowRewards(table.reward);
  ShowTime(&EasterDayManager::GetTimeRemaining);
}

void UIEasterDayOffer::OnClickBtnBuy() {
  const TableEasterDay& table = TableEasterDay::Get();
  Sell({.productId = table.product_id,
        .price = table.price,
        .code = "EASTER_DAY",
        .name = "EASTER_DAY_",
        .rewards = table.reward});
}
