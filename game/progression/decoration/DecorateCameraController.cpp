/*
 * Glides the map camera in a straight line from where it stands to a node in 0.6 seconds; a new
 * target cuts short the glide before it.
 */
#include "game/progression/decoration/DecorateCameraController.h"

namespace Decorate {

COMPONENT(DecorateCameraController);

void DecorateCameraController::AddCameraTarget(const Node& target) {
  constexpr float kSeconds = 0.6f;
  Vec2 from = mapCamera->node().WorldPosition(), to = target.WorldPosition();
  moving_.Kill();
  moving_ =
      Tween::Value(this, 0, 1, kSeconds, [this, from, to](float part) { MoveTo(from + (to - from) * part); });
}

}  // namespace Decorate
