#pragma once

#include "engine/object/Singleton.h"

// How much smaller a level must be drawn on screens of another shape.
class LevelScreenScaler : public SingletonOnce<LevelScreenScaler> {
 public:
  float GetScaleSize() const { return 1; }
};
