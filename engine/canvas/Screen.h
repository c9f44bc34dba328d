#pragma once

#include "engine/object/Listeners.h"
#include "engine/object/Vec.h"

// The window, or the picture that stands in for it.
struct Screen {
  static inline int width = 1280, height = 720;
  static inline Rect safeArea{0, 0, 1280, 720};  // free of notches; pixels, y up

  static inline Listeners<> onResize;  // what lies on canvases has its new place by then

  static float Aspect() { return static_cast<float>(width) / static_cast<float>(height); }
  static void SetSize(int newWidth, int newHeight);
  // How many screen pixels one canvas unit takes.
  static float CanvasScale();
  static constexpr float kUnitsHigh = 10.8f;  // world units that the screen's camera shows from bottom to top
};
