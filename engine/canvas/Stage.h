#pragma once

#include <vector>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"

// Everything in sight, in drawing order. Both the picture and the search for what lies under a finger come
// from it.
class Stage {
 public:
  struct Item {
    int64_t order;
    Graphic* graphic;
    Matrix toScreen;
    float alpha;
    ScreenRect clip;
    bool takesTaps;
  };

  static void Draw(Painter& painter);
  // The topmost graphic at a place on the screen (pixels, y up), or none.
  static Graphic* Pick(Vec2 point);
  static const std::vector<Item>& Items();
  static int64_t OrderOf(SortingLayer layer, int order) {
    return (static_cast<int64_t>(layer) << 32) + order;
  }

  // From a node's units to screen pixels, y up.
  static Matrix ToScreen(const Node& node);
};
