#include "game/ui/rewards/InfoBubble.h"

#include <algorithm>

#include "engine/canvas/Layout.h"

void InfoBubble::RememberTail() {
  if (hasGetArrowRectTransform || !Tail()) return;
  hasGetArrowRectTransform = true;
  originalArrowRectTransform = Tail()->LocalPosition();
}

void InfoBubble::ChangeArrowPosition(float xPos) {
  if (!Tail()) return;
  RememberTail();
  Tail()->SetLocalPosition({originalArrowRectTransform.x + xPos, originalArrowRectTransform.y, 0});
}

void InfoBubble::FitBackground() {
  if (!rewardRect || !Background()) return;
  Layout::Rebuild(*rewardRect);
  Background()->SetSize({std::max(minWidth, rewardRect->Size().x + paddingBgWidth), minHeight});
}
