#pragma once

#include <string>

#include "engine/object/Singleton.h"
#include "game/ui/GameRewardItem.h"

struct TableLoyalty;

// Loyalty cards for money and gems spent. None is earned yet.
class LoyaltyController : public SingletonPersistent<LoyaltyController> {
 public:
  void SetDB(const TableLoyalty&) {}
  // Gold cards that come with a purchase.
  GameRewardItem GetBonusBuyIAP(const std::string&) { return {}; }
};
