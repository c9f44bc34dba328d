/*
 * Tells which packs are worth selling, starts their purchase and counts what was bought. Buy
 * writes the id of the current run into the purchase's name; the handler compares that name with
 * the saved run before it counts the pack, then fires the event on which the cards refresh.
 */
#include "game/events/stages/ocean/OceanShopManager.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/core/events/OceanEvents.h"
#include "game/data/DataManager.h"
#include "game/data/DataOcean.h"
#include "game/events/stages/ocean/ExchangeManager.h"
#include "game/events/stages/ocean/GameBoardManager.h"
#include "game/events/stages/ocean/OceanAPIManager.h"
#include "game/events/stages/ocean/OceanManager.h"
#include "game/monetisation/store/Purchase.h"

namespace EventOcean::ShopTab {

static constexpr const char* kCode = "OCEAN_IAP";

static DataOcean& Saved() { return DataManager::Get().ocean; }
static bool HasChance(const IapItemConfig& item) { return Saved().GetBuyChance(item.id) < item.chance; }

// Run 7 gives OCEAN_IAP_7. Buy and the purchase handler must build the name alike, or no purchase
// would be counted.
static std::string NameIn(int run) { return std::string(kCode) + "_" + std::to_string(run); }

// One that arrives late does not count in the next run of the event.
PURCHASED(kCode, [](const PurchaseData& pack) {
  // A pack bought in run 7 that is delivered once event_id is 8 has another name, so the limits of
  // run 8 stay as they are. The event below is fired in both cases.
  if (pack.name == NameIn(Saved().GetInt("event_id"))) Saved().SetBuyChance(pack.id);
  EventManager::Fire(IapItemChangeEvent{});
});

bool ShopManager::HasBuyChancesLeft() {
  return API::APIManager::GetEventTimeLeft() > 0 &&
         std::ranges::any_of(iapItems, [](const auto& item) { return HasChance(item) && IsOfUse(item); });
}

// One useful reward is enough: shells with gems stay of use on a full board, shells alone do not.
// A pack without rewards is of no use.
bool ShopManager::IsOfUse(const IapItemConfig& item) {
  return std::ranges::any_of(item.rewards, [](const GameRewardItem& reward) {
    if (reward.type == RewardType::SEASHELL) return !GameTab::GameBoardManager::HasFlipAllTiles();
    if (reward.type == RewardType::FISH_CARD) return !ExchangeTab::ExchangeManager::HasExchangedAllItems();
    return true;
  });
}

void ShopManager::SortIapItemsByChancesUsed() {
  for (IapItemConfig& item : iapItems) item.purchaseStatus = HasChance(item) ? PURCHASEABLE : OUT_OF_CHANCE;
  // The status is the sort key, 1 before 2, so it must be set for all packs first. The sort is
  // stable: packs of equal status keep their order.
  std::ranges::stable_sort(iapItems, {}, &IapItemConfig::purchaseStatus);
}

void ShopManager::Buy(const IapItemConfig& item) {
  AnalyticData told = OceanManager::Told("OCEAN_BUY_IAP");
  told["detail"] = std::to_string(item.id);
  told["des"] = item.productId;
  const API::EventModel* run = API::APIManager::GetCurrentEvent();
  Purchase({.productId = item.productId,
            .price = item.price,
            .code = kCode,
            .name = NameIn(run ? run->id : -1),
            .rewards = item.rewards,
            .analytic = Json(told.Entries()),
            .id = item.id});
}

}  // namespace EventOcean::ShopTab
