#pragma once

#include "engine/canvas/Input.h"
#include "engine/object/Action.h"
#include "engine/time/Tween.h"

// What the reward bubbles have in common: a background as wide as its content, a tail that can be moved to
// what the bubble speaks of, and an end by a tap or after some time.
class InfoBubble : public Component, public PointerHandler {
 public:
  float minWidth = -1, minHeight = 120, paddingBgWidth = 10;
  Ref<Node> rewardRect;  // the content
  Action<> onAutoHideCallBack;

  void OnPointerClick(const PointerEvent&) override { Hide(); }
  void OnDestroy() override { tween.Kill(); }

  void SetAutoHide(float time, Action<> onHideCallBack);
  void Hide();
  void ChangeArrowPosition(float xPos);

  FIELDS(InfoBubble, minWidth, minHeight, paddingBgWidth, rewardRect)

 protected:
  virtual Node* Background() const = 0;
  virtual Node* Tail() const = 0;
  void PlaceAt(Vec3 world);
  void RememberTail();
  void FitBackground();

  Tween tween;

 private:
  bool hasGetArrowRectTransform = false;
  Vec3 originalArrowRectTransform;
};
