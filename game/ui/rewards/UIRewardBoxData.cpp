/*
 * Adds a product's loyalty bonus to the request, which stays unchanged without a
 * LoyaltyController.
 */
#include "game/ui/rewards/UIRewardBoxData.h"

#include "game/monetisation/wheels/LoyaltyController.h"

void UIRewardBoxData::GetBonusBuyIAP(const std::string& productId) {
  if (!LoyaltyController::HasInstance()) return;
  rewards.push_back(LoyaltyController::Instance().GetBonusBuyIAP(productId));
  showLoyaltyReward = true;
}
