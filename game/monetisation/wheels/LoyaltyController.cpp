/*
 * Turns spending into loyalty cards: spent gems add up in the saved currency data towards silver
 * cards, and a purchase brings the gold cards that its row in the IAP table names. OnStart
 * subscribes the two handlers, which hand cards over through UIUtils::ShowRewardLoyaltyCard.
 * GetBonusBuyIAP is the one lookup behind the purchase handler, the offer tags and the reward box.
 */
#include "game/monetisation/wheels/LoyaltyController.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableIAP.h"
#include "game/ui/UIUtils.h"
#include "game/ui/rewards/UIRewardBoxData.h"

COMPONENT(LoyaltyController);

void LoyaltyController::OnStart() {
  EventManager::Subscribe(this, &LoyaltyController::OnCostGem);
  EventManager::Subscribe(this, &LoyaltyController::OnBuyIAPSuccess);
}

// Where no reward box brings the cards.
void LoyaltyController::OnBuyIAPSuccess(const BuyIAPSuccessEvent& bought) {
  if (int cards = GetBonusBuyIAP(bought.productId).number; cards > 0)
    UIUtils::ShowRewardLoyaltyCard(RewardType::GoldLoyaltyCard, cards,
                                   {{"change_type", "GOLD_LOYALTY_CLAIM"}});
}

// Gems left over count towards the next card: at 50 gems a card, 40 saved and 70 spent make 110,
// so 2 cards are given and 10 stay saved.
void LoyaltyController::OnCostGem(const CostGemEvent& cost) {
  if (cost.number < 1) return;
  DataCurrency& saved = DataManager::Get().currency;
  // At least 1, since the remainder and the division below cannot take 0.
  int perCard = std::max(1, TableGlobal::Get().numGemToAddSilverLoyalty);
  int spent = saved.GemSpentLoyalty() + cost.number;
  saved.SetGemSpentLoyalty(spent % perCard);
  if (spent >= perCard)
    UIUtils::ShowRewardLoyaltyCard(RewardType::SilverLoyaltyCard, spent / perCard,
                                   {{"change_type", "SILVER_LOYALTY_CLAIM"}});
}

GameRewardItem LoyaltyController::GetBonusBuyIAP(const std::string& productId) {
  const auto& products = TableIAP::Get().configs;
  auto found = std::ranges::find(products, productId, &TableIAP::IAPModel::id);
  return {RewardType::GoldLoyaltyCard, found == products.end() ? 0 : found->loyalty_card_num};
}

void UIRewardBoxData::GetBonusBuyIAP(const std::string& productId) {
  if (!LoyaltyController::HasInstance()) return;
  rewards.push_back(LoyaltyController::Instance().GetBonusBuyIAP(productId));
  showLoyaltyReward = true;
}
