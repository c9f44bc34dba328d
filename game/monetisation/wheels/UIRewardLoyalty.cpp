/*
 * Gives earned loyalty cards and shows them on a short banner. UIUtils::ShowRewardLoyaltyCard
 * creates the overlay and fills it through SetData, which also does the saving, so cards given
 * this way depend on the banner being made.
 */
#include "game/monetisation/wheels/UIRewardLoyalty.h"

#include "engine/object/World.h"
#include "engine/time/Tween.h"
#include "game/data/GameRewardItem.h"
#include "game/data/GameUtils.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/ShowOverlay.h"

COMPONENT(UIRewardLoyalty);

void UIRewardLoyalty::SetData(RewardType rewardType, int number, const AnalyticData& analytic) {
  // The cards are given before the banner moves, so they do not hang on its end.
  GameUtils::SaveGameRewardItem(GameRewardItem(rewardType, number), true, analytic);

  txtNum->SetText(std::to_string(number));
  txtContent->SetTerm(rewardType == RewardType::SilverLoyaltyCard ? "txt_card_silver_loyalty"
                                                                  : "txt_card_gold_loyalty");
  iconLoyalty->SetSprite(GameRewardItem::GetIconName2(rewardType, -1));

  // In a level it stays below the guests and their orders.
  float from = GameUtils::InSceneGamePlay() ? -60 : 0, to = GameUtils::InSceneGamePlay() ? -15 : 180;
  root->SetLocalPosition({0, from, 0});
  Tween::LocalMoveY(root.Get(), to, 1.8f).UseRealTime().OnComplete({this, [this] {
                                                                      World::Destroy(&node());
                                                                    }});
  // Starts at 1.3 s and lasts 0.5 s, so it ends at 1.8 s together with the rise, when the banner
  // is destroyed.
  Tween::Fade(canvasGroup.Get(), 0, 0.5f).UseRealTime().SetDelay(1.3f);
}

void UIUtils::ShowRewardLoyaltyCard(RewardType rewardType, int number, const AnalyticData& analytic) {
  // The lambda holds references to the arguments, so it has to run before this function returns.
  ShowOverlay<UIRewardLoyalty>(
      "rewardbox", "Prefabs/UI/Loyalty/UIRewardLoyalty",
      [&](UIRewardLoyalty& reward) { reward.SetData(rewardType, number, analytic); });
}
