#pragma once

#include <algorithm>

#include "engine/object/Node.h"

// What `node` covers, in the measures of `screen`.
inline Rect Covered(const Node& node, const Node& screen) {
  Matrix toScreen = screen.WorldMatrix().Inverse() * node.WorldMatrix();
  Rect own = node.LocalRect();
  Vec2 low = toScreen * Vec2(own.x, own.y), high = toScreen * Vec2(own.x + own.w, own.y + own.h);
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// How far a box has to move to lie in a room; of one that is too large the lower left corner is seen.
inline Vec2 WayInto(const Rect& room, const Rect& box) {
  auto along = [](float from, float length, float at, float size) {
    return std::max(from, std::min(at, from + length - size)) - at;
  };
  return {along(room.x, room.w, box.x, box.w), along(room.y, room.h, box.y, box.h)};
}

// Moves `node` by that much in the measures of `screen`.
inline void Shift(Node& node, const Node& screen, Vec2 by) {
  Vec2 shift = screen.WorldMatrix() * by - screen.WorldMatrix() * Vec2();
  node.SetWorldPosition(node.WorldPosition() + Vec3{shift.x, shift.y, 0});
}
