#pragma once

#include "engine/time/Tween.h"
#include "game/map/MapCameraController.h"

namespace Decorate {

// The camera over the picture. It goes by itself to what has just been done; fingers do not move it.
class DecorateCameraController : public MapCameraController {
 public:
  bool WantsDrag() const override { return false; }
  bool OnPinch(float) override { return false; }

  void AddCameraTarget(const Node& target);

 private:
  Tween moving_;
};

}  // namespace Decorate
