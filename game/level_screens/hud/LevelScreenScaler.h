#pragma once

#include "engine/canvas/Screen.h"
#include "engine/object/Singleton.h"

// How much larger a kitchen is drawn on screens of another shape.
class LevelScreenScaler : public SingletonOnce<LevelScreenScaler> {
 public:
  float widthDefault = 1920, heightDefault = 1080;
  float GetScaleSize() const { return Screen::Aspect() / (widthDefault / heightDefault); }
  FIELDS(LevelScreenScaler, widthDefault, heightDefault)
};
