#include "game/monetisation/store/IAPSale.h"

#include <fmt/format.h>

#include <map>
#include <utility>

#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/OfPlayer.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/monetisation/event_popups/EventPopupManager.h"
#include "game/monetisation/offers/EventBuy2Get1Manager.h"
#include "game/monetisation/store/Purchase.h"

static std::map<int, std::vector<GameRewardItem>> given;  // by pack, and not shown yet
OF_PLAYER(given);

static DataCommon& Saved() { return DataManager::Get().common; }
static std::string CountKey(int sale, int packId) { return fmt::format("iapc_{}_{}", sale, packId); }
static bool HasFreePack(int sale, int packId) {
  return sale != -1 && !EventBuy2Get1Manager::IsClaimReward(sale, packId);
}

int IAPSale::IdFor(int packId) {
  int sale = EventPopupManager::Instance().HasIAPPackSale(packId);
  return HasFreePack(sale, packId) ? sale : -1;
}

int IAPSale::Count(int packId) { return IsOn(packId) ? Saved().GetInt(CountKey(IdFor(packId), packId)) : 0; }

bool IAPSale::TakeFreePack(int packId) { return given.erase(packId) > 0; }

std::vector<GameRewardItem> IAPSale::TakeFreePacks() {
  std::vector<GameRewardItem> all;
  for (const auto& [pack, rewards] : std::exchange(given, {}))
    all.insert(all.end(), rewards.begin(), rewards.end());
  return all;
}

// A pack counts in the sale in which it was asked for, however late it comes. The free one comes with the
// second, in the same frame: it is only shown later.
static void CountPurchase(const PurchaseData& pack) {
  IAPSale::TakeFreePack(pack.id);  // one whose screen was gone
  if (!HasFreePack(pack.sale, pack.id)) return;
  int count = Saved().GetInt(CountKey(pack.sale, pack.id)) + 1;
  Saved().SetInt(CountKey(pack.sale, pack.id), count < 2 ? count : 0);
  if (count < 2) return;
  EventBuy2Get1Manager::SetClaimRewardPack(pack.sale, pack.id);
  GameUtils::SaveListGameRewardItem(pack.rewards, false,
                                    {{"change_type", "BUY2GET1"},
                                     {"detail", pack.productId},
                                     {"location", GameAnalytics::GetTrackingLocation()}},
                                    GATrackingItemType::IAP);
  given[pack.id] = pack.rewards;
}
PURCHASED("IAP", CountPurchase);
PURCHASED("SMALL_IAP", CountPurchase);
