#pragma once

#include <memory>

#include "engine/object/Action.h"
#include "game/data/DataStarterPack.h"

struct StarterPackData;
struct TableStarterPack;
struct TableStarterPackConfig;

// Each region's three packs. One follows when the one before it was bought or ran out. A new restaurant lets
// those that ran out begin again.
class StarterPackManager {
 public:
  static inline std::shared_ptr<const TableStarterPackConfig> tableConfigs;

  // The pack whose turn it is. It begins if it has not, which only the map's question on arrival does.
  static STARTER_PACK GetAvailablePack(int region, bool& hasBegun);
  static Action<> CanAutoPopupStarterPack();
  static bool CanShowStarterPackButton(int region, int& timeLeft, STARTER_PACK& type);
  static int GetTimeLeft(STARTER_PACK type, int region);  // seconds; -1 when it does not run
  static void OnBuy(STARTER_PACK type, int region);
  // Forgets offers of a restaurant's region that have run out.
  static void DeleteKeyPackTime(int restId);

  // What the pack holds in a region, or none.
  static const StarterPackData* FindPack(STARTER_PACK type, int region);
  static void Open(STARTER_PACK type, int region);
};
