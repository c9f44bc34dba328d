/*
 * Turns a node about z alone, so that its upper side faces a point.
 */
#include "game/core/layout/TransformExtension.h"

#include <cmath>

void TransformExtension::LookAt2D(Node& node, Vec2 target, float angle) {
  constexpr float kDegrees = 180 / 3.14159265f;
  Vec2 way = target - Vec2(node.WorldPosition());
  // A target straight above gives 90 degrees, and taking off 90 leaves no turn.
  node.SetRotation({0, 0, std::atan2(way.y, way.x) * kDegrees + angle - 90});
}
