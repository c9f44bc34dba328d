/*
 * Keeps a gift's rewards and, on a tap, toggles the bubble with them 0.6 below the button.
 */
#include "game/goals/GoalGift.h"

COMPONENT(GoalGift);

void GoalGift::Init(std::vector<GameRewardItem> rewards, RewardBubble* bubble, bool isTaken) {
  rewards_ = std::move(rewards);
  bubble_ = bubble;
  node().SetActive(!isTaken);
}

void GoalGift::OnClickBtnGift() {
  bubble_->Toggle(rewards_, btnGift->node().WorldPosition() - Vec3{0, 0.6f, 0});
}
