#pragma once

#include <vector>

#include "game/data/tables/TableOcean.h"

namespace EventOcean::ExchangeTab {

// What the ocean event exchanges for fish cards.
class ExchangeManager {
 public:
  static inline std::vector<ExchangeItemConfig> exchangeItems;
};

}  // namespace EventOcean::ExchangeTab
