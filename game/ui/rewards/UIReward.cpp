/*
 * After the popup's own hiding step, lets gem listeners read the balance anew.
 */
#include "game/ui/rewards/UIReward.h"

#include "game/core/EventManager.h"
#include "game/core/events/BalanceEvents.h"

COMPONENT(UIReward);

void UIReward::OnHideAnimation() {
  UIPopup::OnHideAnimation();
  EventManager::Fire(GemChangeEvent{});
}
