#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/canvas/DoubleTap.h"
#include "engine/canvas/Graphic.h"
#include "engine/canvas/Input.h"
#include "engine/object/Listeners.h"

// An unseen area that takes presses, in the world or on a canvas. Several may listen; they are called in the
// order in which they came. The second half of a double tap on a button that has gone is no press.
class TapArea : public Graphic, public PointerHandler {
 public:
  int order = 0;  // among the sprites of the world

  Listeners<> onPress, onRelease, onClick;

  void Draw(Painter&) override {}
  int64_t SortingOrder(int64_t inherited) const override { return inherited + order; }
  void OnPointerDown(const PointerEvent& event) override {
    if (!DoubleTap::IsSecond(event.position)) onPress();
  }
  void OnPointerUp(const PointerEvent&) override { onRelease(); }
  void OnPointerClick(const PointerEvent&) override { onClick(); }

  FIELDS(TapArea, order)
};
