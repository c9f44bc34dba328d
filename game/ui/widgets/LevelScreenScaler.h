#pragma once

#include <algorithm>

#include "engine/canvas/Screen.h"
#include "engine/object/Singleton.h"

// How much larger a kitchen is drawn on screens of another shape.
class LevelScreenScaler : public SingletonOnce<LevelScreenScaler> {
 public:
  float widthDefault = 1920, heightDefault = 1080;
  float GetScaleSize() const { return Screen::Aspect() / (widthDefault / heightDefault); }
  // By how much what lies on the screen's canvas must be scaled to keep its place over the kitchen, which is
  // never enlarged.
  float GetCanvasScale() const {
    float unit = static_cast<float>(Screen::height) / Screen::kUnitsHigh;  // of the world, in pixels
    return std::min(GetScaleSize(), 1.f) * unit / (100 * Screen::CanvasScale());
  }
  FIELDS(LevelScreenScaler, widthDefault, heightDefault)
};
