/*
 * Keeps the state of two timed packs in the saved data and works out from it what can be claimed
 * now. OnBuy starts a pack by writing its end, its next claim and zeroed counters. OnClaim moves
 * the next claim on and raises the count, and the queries compare those saved texts with the
 * server's clock. A purchase made before that clock is known is only flagged, with an empty end,
 * and BeginPaid starts it later.
 */
#include "game/monetisation/offers/VipPackManager.h"

#include <algorithm>

#include "game/core/DateTimeUtils.h"
#include "game/core/TimeUtils.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableOffers.h"
#include "game/monetisation/store/Purchase.h"

static DataCommon& Saved() { return DataManager::Get().common; }
static DateTime Now() { return TimeUtils::GetStableServerTime(); }

// Each value stands under its name and the pack's number.
static std::string Key(const char* name, int id) { return name + std::to_string(id); }
// These names are what is stored, so a changed one would no longer find what a player has already
// bought or claimed.
static constexpr const char *kBought = "vpack", *kEnd = "vpack_time", *kBoughtAt = "vpack_time_buy",
                            *kNextClaim = "vpack_claim_time", *kClaims = "vpack_claim_count",
                            *kLastClaim = "vp_claim_last_day";

// An id that matches neither row falls back to vipPack1.
static const VipPackData& PackOf(int id) {
  const TableVipPack& table = TableVipPack::Get();
  return id == table.vipPack2.id ? table.vipPack2 : table.vipPack1;
}

PURCHASED("VIP_PACK", [](const PurchaseData& bought) { VipPackManager::OnBuy(PackOf(bought.id)); });

static constexpr int kDay = 86400;

// Gives -1 for a text that is no moment, such as the empty one of a pack not yet begun; a moment
// already past gives a negative number too.
static int SecondsUntil(const std::string& moment) {
  DateTime end;
  return DateTimeUtils::TryParseExact(moment, end) ? end.SecondsSince(Now()) : -1;
}

static DateTime LastSecondOf(DateTime day) { return day.Date().AddDays(1).AddSeconds(-1); }

// Within the last second of a day its end is no wait: the next day's counts.
static DateTime NextClaim(int seconds) {
  // -1 means by calendar day: a claim at 14:00 makes 23:59:59 of that day the next moment. Other
  // values are plain seconds from now.
  if (seconds != -1) return Now().AddSeconds(seconds);
  DateTime end = LastSecondOf(Now());
  return Now() >= end ? LastSecondOf(Now().AddDays(1)) : end;
}

bool VipPackManager::IsBuy(int id) { return Saved().GetInt(Key(kBought, id), 0) == 1; }
int VipPackManager::GetTimeRemaining(int id) { return SecondsUntil(GetTimeEnd(id)); }
int VipPackManager::GetTimeNextClaim(int id) {
  int wait = SecondsUntil(Saved().GetString(Key(kNextClaim, id))), whole = PackOf(id).time_next_claim;
  // One that is longer than it can be began while the clock was wrong.
  return wait > (whole == -1 ? kDay : whole) ? 0 : wait;
}
std::string VipPackManager::GetTimeBuy(int id) { return Saved().GetString(Key(kBoughtAt, id)); }
std::string VipPackManager::GetTimeEnd(int id) { return Saved().GetString(Key(kEnd, id)); }

// The smaller of the claims left and the days left. With the end on day 107 and one of 7 claims
// taken, day 103 with an open claim gives 4 + 1 = 5 days against 6 claims, so 5.
int VipPackManager::GetTotalClaimRemaing(int id) {
  DateTime end;
  if (!DateTimeUtils::TryParseExact(GetTimeEnd(id), end)) return 0;
  auto days = static_cast<int>(end.DayNumber() - Now().DayNumber()) + (GetTimeNextClaim(id) < 1 ? 1 : 0);
  // The inner max keeps the upper bound from falling below 0, which std::clamp does not allow.
  return std::clamp(PackOf(id).total_claim - Saved().GetInt(Key(kClaims, id), 0), 0, std::max(0, days));
}

bool VipPackManager::HasClaims(const VipPackData& pack) {
  return IsBuy(pack.id) && GetTimeRemaining(pack.id) > 0 &&
         Saved().GetInt(Key(kClaims, pack.id), 0) < pack.total_claim &&
         Saved().GetInt(Key(kLastClaim, pack.id), 0) != 1;
}

// The bought flag is set first, so a start put off for want of the clock can still be found by
// BeginPaid.
void VipPackManager::OnBuy(const VipPackData& pack) {
  Saved().SetInt(Key(kBought, pack.id), 1);
  // Its days are the server's: they begin once that clock is known.
  if (!TimeUtils::useServerTime) return Saved().SetString(Key(kEnd, pack.id), "");
  Saved().SetString(Key(kEnd, pack.id), Now().AddSeconds(pack.time_end).ToString());
  Saved().SetString(Key(kBoughtAt, pack.id), Now().ToString());
  Saved().SetString(Key(kNextClaim, pack.id), NextClaim(pack.time_next_claim).ToString());
  Saved().SetInt(Key(kClaims, pack.id), 0);
  Saved().SetInt(Key(kLastClaim, pack.id), 0);
}

void VipPackManager::BeginPaid() {
  for (const VipPackData* pack : {&TableVipPack::Get().vipPack1, &TableVipPack::Get().vipPack2})
    if (IsBuy(pack->id) && GetTimeEnd(pack->id).empty()) OnBuy(*pack);
}

// Only records a claim, without checking that one is open.
void VipPackManager::OnClaim(const VipPackData& pack) {
  DateTime end;
  DateTimeUtils::TryParseExact2(GetTimeEnd(pack.id), end);
  // By calendar, the last claim is the one on the end's own day. Otherwise it is the one after
  // which no whole wait fits: with 80000 seconds left and a wait of 86400, nothing more can open.
  bool isLast = pack.time_next_claim == -1 ? end.Date() == Now().Date()
                                           : GetTimeRemaining(pack.id) <= pack.time_next_claim;
  int claims = Saved().GetInt(Key(kClaims, pack.id), 0) + 1;
  if (isLast) Saved().SetInt(Key(kLastClaim, pack.id), 1);
  Saved().SetString(Key(kNextClaim, pack.id), NextClaim(pack.time_next_claim).ToString());
  Saved().SetInt(Key(kClaims, pack.id), claims);
  GameAnalytics::TrackEvent("VIP_PACK_CLAIM",
                            {{"detail", std::to_string(pack.id)}, {"des", std::to_string(claims)}});
}

bool VipPackManager::CanShowButton() {
  return GameUtils::IsFeatureUnlocked(TableVipPack::Get().unlock_at) ||
         IsBuy(TableVipPack::Get().vipPack1.id) || IsBuy(TableVipPack::Get().vipPack2.id);
}

bool VipPackManager::HasClaimAvailable() {
  // HasClaims comes first because the wait is also below 1 for a pack that was never bought.
  auto isOpen = [](const VipPackData& pack) { return HasClaims(pack) && GetTimeNextClaim(pack.id) < 1; };
  return isOpen(TableVipPack::Get().vipPack1) || isOpen(TableVipPack::Get().vipPack2);
}
