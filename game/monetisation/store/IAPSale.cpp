#include "game/monetisation/store/IAPSale.h"

#include <fmt/format.h>

#include <algorithm>
#include <vector>

#include "game/core/GameUtils.h"
#include "game/core/device/GameAnalytics.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/monetisation/event_popups/EventPopupManager.h"
#include "game/monetisation/offers/EventBuy2Get1Manager.h"
#include "game/monetisation/store/Purchase.h"

static std::vector<int> given;  // and not shown yet

static int SaleOf(int packId) { return EventPopupManager::Instance().HasIAPPackSale(packId); }
static std::string CountKey(int sale, int packId) { return fmt::format("iapc_{}_{}", sale, packId); }

bool IAPSale::IsOn(int packId) {
  int sale = SaleOf(packId);
  return sale != -1 && !EventBuy2Get1Manager::IsClaimReward(sale, packId);
}

int IAPSale::Count(int packId) {
  return IsOn(packId) ? DataManager::Get().common.GetInt(CountKey(SaleOf(packId), packId)) : 0;
}

bool IAPSale::TakeFreePack(int packId) { return std::erase(given, packId) > 0; }

// The free one comes with the second, in the same frame: it is only shown later.
static void CountPurchase(const PurchaseData& pack) {
  IAPSale::TakeFreePack(pack.id);  // one whose screen was gone
  if (!IAPSale::IsOn(pack.id)) return;
  int sale = SaleOf(pack.id), count = IAPSale::Count(pack.id) + 1;
  DataManager::Get().common.SetInt(CountKey(sale, pack.id), count < 2 ? count : 0);
  if (count < 2) return;
  EventBuy2Get1Manager::SetClaimRewardPack(sale, pack.id);
  GameUtils::SaveListGameRewardItem(pack.rewards, false,
                                    {{"change_type", "BUY2GET1"},
                                     {"detail", pack.productId},
                                     {"location", GameAnalytics::GetTrackingLocation()}},
                                    GATrackingItemType::IAP);
  given.push_back(pack.id);
}
PURCHASED("IAP", CountPurchase);
PURCHASED("SMALL_IAP", CountPurchase);
