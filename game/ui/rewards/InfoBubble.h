#pragma once

#include "engine/canvas/Input.h"
#include "game/ui/messages/Bubble.h"

// What the reward bubbles have in common: a background as wide as its content, a tail that can be moved to
// what the bubble speaks of, and an end by a tap.
class InfoBubble : public Bubble, public PointerHandler {
 public:
  float minWidth = -1, minHeight = 120, paddingBgWidth = 10;
  Ref<Node> rewardRect;  // the content

  void OnPointerClick(const PointerEvent&) override { Hide(); }
  void ChangeArrowPosition(float xPos);

  FIELDS(InfoBubble, minWidth, minHeight, paddingBgWidth, rewardRect)

 protected:
  virtual Node* Background() const = 0;
  virtual Node* Tail() const = 0;
  void RememberTail();
  void FitBackground();

 private:
  bool hasGetArrowRectTransform_ = false;
  Vec3 originalArrowRectTransform_;
};
