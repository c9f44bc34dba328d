#pragma once

#include <vector>

#include "game/data/tables/TableOcean.h"

namespace EventOcean::ExchangeTab {

// What the ocean event gives for fish cards, each offer a few times.
class ExchangeManager {
 public:
  static constexpr int EXCHANGEABLE = 1, UNEXCHANGEABLE = 2, OUT_OF_CHANCE = 3;

  static inline std::vector<ExchangeItemConfig> exchangeItems;

  static int GetStatus(const ExchangeItemConfig& item);
  static bool HasEnoughFishCards();
  static bool HasExchangedAllItems();
  static void SortExchangeItemsByChancesUsed();
  static void FireEventsOnExchangeDone();
  // Takes the cards and grants the prize; false when it cannot be had.
  static bool Exchange(const ExchangeItemConfig& item);
};

}  // namespace EventOcean::ExchangeTab
