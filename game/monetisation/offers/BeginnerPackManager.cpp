/*
 * Describes one pack to the shared TimedPack logic and passes each question on to it. Purchases
 * with the code BEGINNER_PACK end in OnBought, while map arrivals go through CanAutoPopup. Both
 * coming up and beginning anew first need the consent of SpecialOfferManager.
 */
#include "game/monetisation/offers/BeginnerPackManager.h"

#include "game/data/tables/TableOffers.h"
#include "game/map/AutoPopup.h"
#include "game/monetisation/offers/SpecialOfferManager.h"
#include "game/monetisation/offers/TimedPack.h"
#include "game/monetisation/offers/UIBeginnerPack.h"
#include "game/ui/popups/Popups.h"

MAP_ARRIVAL(AutoPopup::BeginnerPack, BeginnerPackManager::CanAutoPopup);
PURCHASED("BEGINNER_PACK", [](const PurchaseData&) { BeginnerPackManager::OnBought(); });

// The table is reached through a function because kPack is built at compile time, before any table
// is loaded.
static constexpr TimedPack kPack{.table = []() -> const TableTimedPack& { return TableBeginnerPack::Get(); },
                                 .open = [] { Popups::Open<UIBeginnerPack>(); },
                                 .shown = "bp_show",
                                 .bought = "bp_bought",
                                 .time = "bp_timer_n",
                                 .lastShown = "bp_ltc",
                                 .keepsEnd = true};

bool BeginnerPackManager::IsUnLock() { return kPack.IsUnlocked(); }
bool BeginnerPackManager::IsBought() { return kPack.IsBought(); }
void BeginnerPackManager::OnBought() { kPack.NoteBought(); }
int BeginnerPackManager::GetTimeRemaining() { return kPack.SecondsLeft(); }
bool BeginnerPackManager::CanShowButton() { return kPack.IsOnSale(); }

Action<> BeginnerPackManager::CanAutoPopup() {
  // An empty action tells the map that this pack has nothing to show.
  return SpecialOfferManager::CanActiveBeginnerPack() ? kPack.ComeUp() : Action<>();
}
void BeginnerPackManager::CheckReshowPack() {
  if (SpecialOfferManager::CanActiveBeginnerPack()) kPack.BeginAnew();
}
