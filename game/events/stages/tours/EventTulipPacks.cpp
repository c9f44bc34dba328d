/*
 * Sells the tulip event's packs in the table's order, one at a time, through a map button and a
 * popup. Both ask GetAvailablePackData whenever they need the pack, so they agree on what is on
 * offer. A purchase is marked in the saved data under the run and the pack, which moves the offer
 * on to the next pack.
 */
#include "game/events/stages/tours/EventTulipPacks.h"

#include <algorithm>

#include "game/core/text/I18nExtension.h"
#include "game/data/DataHeartEvent.h"
#include "game/data/DataManager.h"
#include "game/data/tables/TableOffers.h"
#include "game/events/stages/tours/EventHearts.h"
#include "game/events/stages/tours/EventTulipAPIManager.h"

COMPONENT(UITulipPack);
COMPONENT(TulipPackButton);

using EventTulip::APIManager;

static const std::vector<TulipPackData>& Packs() { return TableTulipPack::Get().configs; }
static std::string KeyOf(int eventId, int packId) {
  return "b_" + std::to_string(eventId) + "_" + std::to_string(packId);
}
static int EventId() {
  // Once the time is up the id becomes kNone, for which GetAvailablePackData offers nothing, even
  // if the run is still known.
  return APIManager::GetTimeRemainEvent() > 0 ? APIManager::GetRunId() : TulipPackManager::kNone;
}

bool TulipPackManager::IsBuyPackId(int eventId, int packId) {
  return DataManager::Get().tulip.GetInt(KeyOf(eventId, packId)) == 1;
}
void TulipPackManager::SetBuyPackId(int eventId, int packId) {
  DataManager::Get().tulip.SetInt(KeyOf(eventId, packId), 1);
}

// The one after the last that was bought, whatever was left out before it.
int TulipPackManager::GetAvailablePackId(int eventId) {
  const auto& packs = Packs();
  // Searches from the back, and base() then points one past the pack that was found. With packs 1,
  // 2, 3 and 2 bought it gives 3; with 3 bought it reaches the end, so kNone. With none bought it
  // is the first pack, and an empty table also gives kNone.
  auto bought = std::find_if(packs.rbegin(), packs.rend(),
                             [&](const TulipPackData& pack) { return IsBuyPackId(eventId, pack.id); });
  return bought.base() == packs.end() ? kNone : bought.base()->id;
}

const TulipPackData* TulipPackManager::GetAvailablePackData(int eventId) {
  bool isShown = APIManager::IsUnlocked() && EventTulip::kHearts.AreOfUse() && APIManager::HotelDownloaded();
  if (eventId == kNone || !isShown) return nullptr;
  auto found = std::ranges::find(Packs(), GetAvailablePackId(eventId), &TulipPackData::id);
  return found == Packs().end() ? nullptr : &*found;
}

// The purchase's name says in which run of the event it was made.
PURCHASED("TULIP_PACK", [](const PurchaseData& pack) {
  // TULIP_PACK_12 yields 12, so the mark goes to the run in which the pack was sold, even if
  // another has begun since. Without an underscore, npos + 1 wraps to 0 and the name is read from
  // its start.
  size_t number = pack.name.rfind('_') + 1;
  TulipPackManager::SetBuyPackId(std::atoi(pack.name.c_str() + number), pack.id);
  MapButton::RefreshAll();
});

void UITulipPack::OnShow() {
  OfferPopup::OnShow();
  const TulipPackData* pack = TulipPackManager::GetAvailablePackData(EventId());
  if (!pack) return OnHideAnimation();
  packId_ = pack->id;
  ShowProduct(pack->product_id, pack->sale);
  ShowRewards(pack->reward);
  ShowTime(&APIManager::GetTimeRemainEvent);
}

void UITulipPack::OnClickBtnBuy() {
  const TulipPackData* pack = TulipPackManager::GetAvailablePackData(EventId());
  // Comparing with packId_ keeps the player from paying for a pack other than the one on the
  // screen.
  if (!pack || pack->id != packId_) return OnHideAnimation();  // it was over or bought meanwhile
  Sell({.productId = pack->product_id,
        .price = pack->product_price,
        .code = "TULIP_PACK",
        .name = "TULIP_PACK_" + std::to_string(APIManager::GetRunId()),
        .rewards = pack->reward,
        .analytic = Json::Map{{"change_type", "BUY_TULIP_PACK"}, {"location", "Map"}},
        .id = pack->id});
}

bool TulipPackButton::CanShow() { return TulipPackManager::GetAvailablePackData(EventId()); }
void TulipPackButton::ShowDetails() {
  // Call this only while CanShow holds, since the pack is used without a null test.
  int sale = TulipPackManager::GetAvailablePackData(EventId())->sale;
  I18nExtension::SetTextI18n(txtSale.Get(), "TulipEvent/iap_pack_sale", {{"SALE", std::to_string(sale)}});
}
int TulipPackButton::SecondsLeft() { return APIManager::GetTimeRemainEvent(); }
