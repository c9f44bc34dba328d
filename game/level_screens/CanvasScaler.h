#pragma once

#include "engine/object/Singleton.h"

namespace GamePlay {

// How much wider the screen is than the one that the game is drawn for.
class CanvasScaler : public SingletonOnce<CanvasScaler> {
 public:
  float widthDefault = 1920, heightDefault = 1080;
  float scaleSize = 1;
  FIELDS(CanvasScaler, widthDefault, heightDefault)

  void OnStart() override;
  float GetScaleSize() const { return scaleSize; }
};

}  // namespace GamePlay
