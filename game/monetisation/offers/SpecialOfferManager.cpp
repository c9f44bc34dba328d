/*
 * Sets up one TimedPack with its own table, popup and saved keys, and adds two rules to it: it
 * comes up by itself at most once in a run, and begins anew only for players who have bought
 * nothing. Timing and purchase state stay in TimedPack.
 */
#include "game/monetisation/offers/SpecialOfferManager.h"

#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/tables/TableOffers.h"
#include "game/map/AutoPopup.h"
#include "game/monetisation/offers/TimedPack.h"
#include "game/monetisation/offers/UISpecialOffer.h"
#include "game/ui/popups/Popups.h"

MAP_ARRIVAL(AutoPopup::SpecialOffer, SpecialOfferManager::CanAutoPopup);
PURCHASED("SPECIAL_OFFER", [](const PurchaseData&) { SpecialOfferManager::OnBuy(); });

// With keepsEnd false the saved time is the start, so a changed count_down also moves the end of
// an offer that is running. The table is fetched at each use.
static constexpr TimedPack kPack{.table = []() -> const TableTimedPack& { return TableSpecialOffer::Get(); },
                                 .open =
                                     [] {
                                       // Set on opening, not on asking, so an offer that was
                                       // turned away may still come up in this run.
                                       SpecialOfferManager::autoPoupCalled = true;
                                       Popups::Open<UISpecialOffer>();
                                     },
                                 .shown = "sps",
                                 .bought = "spb",
                                 .time = "spt",
                                 .lastShown = "spt_ltc",
                                 .keepsEnd = false};

static bool HasPaid() { return DataManager::Get().currency.TotalBuyIAP() > 0; }

bool SpecialOfferManager::IsBuy() { return kPack.IsBought(); }
void SpecialOfferManager::OnBuy() { kPack.NoteBought(); }
int SpecialOfferManager::GetTimeRemain() { return kPack.SecondsLeft(); }
// After another purchase this waits until the special offer isn't running, so the two don't
// compete.
bool SpecialOfferManager::CanActiveBeginnerPack() { return IsBuy() || (HasPaid() && GetTimeRemain() < 1); }

Action<> SpecialOfferManager::CanAutoPopup() { return autoPoupCalled ? Action<>() : kPack.ComeUp(); }
void SpecialOfferManager::CheckReshowPack() {
  if (!HasPaid()) kPack.BeginAnew();
}

bool SpecialOfferManager::CanShowBtn(int& secondsLeft) {
  // Always written; 0 goes with a false answer.
  secondsLeft = kPack.IsOnSale() ? kPack.SecondsLeft() : 0;
  return secondsLeft > 0;
}
