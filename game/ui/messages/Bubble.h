#pragma once

#include "engine/object/Action.h"
#include "engine/object/Component.h"
#include "engine/time/Tween.h"

// What all bubbles have in common: a place on the screen, and an end after some time.
class Bubble : public Component {
 public:
  Action<> onAutoHideCallBack;  // whenever the bubble is hidden

  void OnDestroy() override { tween.Kill(); }
  void SetAutoHide(float time, Action<> onHideCallBack);
  void Hide();

 protected:
  void PlaceAt(Vec3 world);

  Tween tween;  // until it hides by itself
};
