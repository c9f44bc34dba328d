/*
 * Matches a list of rewards to fixed slots by kind, then fits the background to the slots in use;
 * an empty list hides the bubble.
 */
#include "game/ui/rewards/UIRewardBubble.h"

#include <algorithm>

COMPONENT(UIRewardBubble);

void UIRewardBubble::HideAllItems() {
  for (const auto& slot : listRewardItem) slot->node().SetActive(false);
}

void UIRewardBubble::Init(const std::vector<GameRewardItem>& list) {
  RememberTail();
  if (list.empty()) return Hide();
  tween.Kill();
  node().SetActive(true);
  HideAllItems();
  for (const auto& slot : listRewardItem) {
    // The first reward of a kind wins, and a kind without a slot is not shown.
    auto reward = std::find_if(list.begin(), list.end(),
                               [&](const auto& given) { return given.type == slot->rewardType; });
    if (reward == list.end()) continue;
    slot->SetData(*reward);
    slot->SetText(*reward);
    slot->node().SetActive(true);
  }
  FitBackground();
}
