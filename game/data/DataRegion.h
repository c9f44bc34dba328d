#pragma once

#include "game/data/DataItemBase.h"

// One region, as the sync carries it along. The coins in play are kept with the balances.
class DataRegion : public DataItemBase {
 public:
  explicit DataRegion(int regionId) : DataItemBase("reg" + std::to_string(regionId)) {}
  SAVED_INT(Coins, "pc", 0)
  SAVED_INT(UnLock, "unlock", 0)
};
