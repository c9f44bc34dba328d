#pragma once

#include <memory>
#include <string>

#include "engine/object/Singleton.h"
#include "game/core/events/BalanceEvents.h"
#include "game/core/events/GoalEvents.h"
#include "game/data/GameRewardItem.h"

struct TableLoyalty;

// Loyalty cards: silver ones for gems spent, gold ones with every purchase. They turn the loyalty wheels.
class LoyaltyController : public SingletonPersistent<LoyaltyController> {
 public:
  std::shared_ptr<const TableLoyalty> tableLoyalty;

  void OnStart() override;
  void SetDB(std::shared_ptr<const TableLoyalty> table) { tableLoyalty = std::move(table); }
  // The gold cards that come with a product; a number of 0 for one that is in no table.
  GameRewardItem GetBonusBuyIAP(const std::string& productId);

 private:
  void OnCostGem(const CostGemEvent& cost);
  void OnBuyIAPSuccess(const BuyIAPSuccessEvent& bought);
};
