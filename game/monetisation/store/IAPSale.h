#pragma once

#include <vector>

#include "game/data/GameRewardItem.h"

// The sale of packs of gems in which a third one is free: once for each pack while a popup of the server says
// so.
class IAPSale {
 public:
  static int IdFor(int packId);  // of the sale in which it counts now, or -1
  static bool IsOn(int packId) { return IdFor(packId) != -1; }
  static int Count(int packId);  // bought toward the free one
  // Whether a free one was given and not shown yet.
  static bool TakeFreePack(int packId);
  // What is in all of those, when no shop is there to show them.
  static std::vector<GameRewardItem> TakeFreePacks();
};
