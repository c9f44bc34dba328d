#pragma once

#include "engine/canvas/ScrollRect.h"

// The strip of ordered dishes: as wide as its dishes need, up to a number of them, and the rest can be
// scrolled. Pressing it tells the level's top bar.
class AutoChangeSizeByOtherItem : public Component, public PointerHandler {
 public:
  Ref<Node> itemOther;    // its children are counted
  Ref<Node> currentItem;  // takes the width
  Ref<ScrollRect> scrollRect;
  int maxFoodCanShow = 4;
  int foodBubbleId = 0;

  void OnEnable() override;
  void ChangeSize();
  void OnPointerDown(const PointerEvent&) override;
  void OnPointerUp(const PointerEvent&) override;

  FIELDS(AutoChangeSizeByOtherItem, itemOther, currentItem, scrollRect, maxFoodCanShow, foodBubbleId)
};
