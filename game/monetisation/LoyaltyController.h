#pragma once

#include <memory>
#include <string>

#include "engine/object/Singleton.h"
#include "game/ui/GameRewardItem.h"

struct TableLoyalty;

// Loyalty cards for money and gems spent. None is earned yet.
class LoyaltyController : public SingletonPersistent<LoyaltyController> {
 public:
  void SetDB(std::shared_ptr<const TableLoyalty>) {}
  // Gold cards that come with a purchase.
  GameRewardItem GetBonusBuyIAP(const std::string&) { return {}; }
};
