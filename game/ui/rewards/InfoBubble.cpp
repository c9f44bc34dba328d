/*
 * Fits a bubble's background to its content and shifts its tail from a place remembered once.
 */
#include "game/ui/rewards/InfoBubble.h"

#include <algorithm>

#include "engine/canvas/Layout.h"

void InfoBubble::RememberTail() {
  if (hasGetArrowRectTransform_ || !Tail()) return;
  hasGetArrowRectTransform_ = true;
  originalArrowRectTransform_ = Tail()->LocalPosition();
}

void InfoBubble::ChangeArrowPosition(float xPos) {
  if (!Tail()) return;
  RememberTail();
  // Counted from the remembered place, so shifts of 30 and then -20 end at -20, not at 10.
  Tail()->SetLocalPosition({originalArrowRectTransform_.x + xPos, originalArrowRectTransform_.y, 0});
}

void InfoBubble::FitBackground() {
  if (!rewardRect || !Background()) return;
  // The width read below depends on the content being laid out first.
  Layout::Rebuild(*rewardRect);
  Background()->SetSize({std::max(minWidth, rewardRect->Size().x + paddingBgWidth), minHeight});
}
