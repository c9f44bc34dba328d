#pragma once

#include <memory>

#include "engine/object/Action.h"
#include "game/monetisation/STARTER_PACK.h"

struct TableStarterPackConfig;

// The starter packs of each region. None is offered yet.
class StarterPackManager {
 public:
  static inline std::shared_ptr<const TableStarterPackConfig> tableConfigs;

  static bool CanShowStarterPackButton(int, int& secondsLeft, STARTER_PACK& type) {
    secondsLeft = 0;
    type = STARTER_PACK::NONE;
    return false;
  }
  static Action<> CanAutoPopupStarterPack() { return {}; }
  // Forgets offers of a restaurant's region that have run out.
  static void DeleteKeyPackTime(int) {}
};
