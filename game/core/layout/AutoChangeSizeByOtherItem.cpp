/*
 * Fits a strip's width to its number of dishes when enabled, and turns presses and releases into
 * events for others to hear.
 */
#include "game/core/layout/AutoChangeSizeByOtherItem.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/core/events/LevelEvents.h"
#include "game/core/layout/TransformExtension.h"

COMPONENT(AutoChangeSizeByOtherItem);

void AutoChangeSizeByOtherItem::OnEnable() {
  ChangeSize();
  scrollRect->SetPosition({0, 0});
}

void AutoChangeSizeByOtherItem::ChangeSize() {
  // Each dish takes 120 units, plus 20 in all: three dishes give 380, and six with a limit of four
  // give 500.
  int shown = std::min(itemOther->ChildCount(), maxFoodCanShow);
  TransformExtension::SetSizeWidth(*currentItem, static_cast<float>(shown * 120 + 20));
}

void AutoChangeSizeByOtherItem::OnPointerDown(const PointerEvent&) {
  EventManager::Fire(GamePlay::ClickFoodBubbleTopBarEvent{});
}

void AutoChangeSizeByOtherItem::OnPointerUp(const PointerEvent&) {
  EventManager::Fire(GamePlay::UnclickFoodBubbleTopBarEvent{foodBubbleId});
}
