/*
 * Decides which offers can be had and carries out an exchange on the saved ocean data. GetStatus
 * is the one rule behind the checks, the sorting and Exchange itself. The balance events are kept
 * apart in FireEventsOnExchangeDone, so that the caller can let the prize be seen first.
 */
#include "game/events/stages/ocean/ExchangeManager.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/DataManager.h"
#include "game/data/DataOcean.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/stages/ocean/OceanManager.h"

namespace EventOcean::ExchangeTab {

static DataOcean& Saved() { return DataManager::Get().ocean; }

int ExchangeManager::GetStatus(const ExchangeItemConfig& item) {
  // Chances are tested before cards: a used up offer stays out however many cards there are.
  if (Saved().GetExchangeChance(item.id) >= item.chance) return OUT_OF_CHANCE;
  return Saved().FishCard() >= item.requiredFishCard ? EXCHANGEABLE : UNEXCHANGEABLE;
}

bool ExchangeManager::HasEnoughFishCards() {
  // False for an empty list, whereas HasExchangedAllItems is true for one.
  return std::ranges::any_of(exchangeItems, [](auto& item) { return GetStatus(item) == EXCHANGEABLE; });
}
bool ExchangeManager::HasExchangedAllItems() {
  return std::ranges::all_of(exchangeItems, [](auto& item) { return GetStatus(item) == OUT_OF_CHANCE; });
}

void ExchangeManager::SortExchangeItemsByChancesUsed() {
  for (ExchangeItemConfig& item : exchangeItems) item.exchangeStatus = static_cast<float>(GetStatus(item));
  // The order follows the numbers of the states: 1 can be had, 2 lacks cards, 3 is used up. Being
  // stable, the sort leaves offers of the same state in their earlier order.
  std::ranges::stable_sort(exchangeItems, {}, &ExchangeItemConfig::exchangeStatus);
}

void ExchangeManager::FireEventsOnExchangeDone() {
  EventManager::Fire(GemChangeEvent{});
  EventManager::Fire(BoostChangeEvent{});
  EventManager::Fire(CoinChangeEvent{});
  EventManager::Fire(HeartChangeEvent{});
  EventManager::Fire(UnLimitHeartEvent{});
  EventManager::Fire(BoostUnlimitChangeEvent{});
}

bool ExchangeManager::Exchange(const ExchangeItemConfig& item) {
  if (GetStatus(item) != EXCHANGEABLE || item.exchangedItem.empty()) return false;
  // Read before the chance is counted, so the first exchange of an offer is reported as 0.
  int before = Saved().GetExchangeChance(item.id);
  Saved().SetExchangeChance(item.id);
  Saved().SubtractFishCard(item.requiredFishCard);
  AnalyticData told = OceanManager::Told("OCEAN_EXCHANGE_ITEM");
  told["detail"] = std::to_string(item.id);
  GameUtils::SaveGameRewardItem(item.exchangedItem.front(), false, told);
  GameAnalytics::TrackEvent("OCEAN_EXCHANGE_ITEM", {{"exchangeItemId", item.id}, {"numExchange", before}});
  return true;
}

}  // namespace EventOcean::ExchangeTab
