/*
 * Small static helpers that read a whole vector from a node, replace part of it and write it back,
 * since the node's setters take whole values. Places changed on one axis go through Set, while
 * sizes and scales are rebuilt on the spot. The helpers keep no state of their own, so two calls
 * in a row are two separate reads and writes.
 */
#pragma once

#include <random>
#include <utility>

#include "engine/canvas/Graphic.h"
#include "engine/data/Random.h"
#include "engine/object/Node.h"

// Changes one part of a place, size or scale and keeps the others; varies numbers and shuffles lists.
class TransformExtension {
 public:
  static void SetAnchorPosX(Node& node, float x) {
    Set(node, &Node::AnchoredPosition, &Node::SetAnchoredPosition, &Vec3::x, x);
  }
  static void SetAnchorPosY(Node& node, float y) {
    Set(node, &Node::AnchoredPosition, &Node::SetAnchoredPosition, &Vec3::y, y);
  }
  static void SetSizeWidth(Node& node, float width) { node.SetSizeDelta({width, node.SizeDelta().y}); }
  static void SetSizeHeight(Node& node, float height) { node.SetSizeDelta({node.SizeDelta().x, height}); }
  static void SetX(Node& node, float x) {
    Set(node, &Node::WorldPosition, &Node::SetWorldPosition, &Vec3::x, x);
  }
  static void SetY(Node& node, float y) {
    Set(node, &Node::WorldPosition, &Node::SetWorldPosition, &Vec3::y, y);
  }
  static void SetZ(Node& node, float z) {
    Set(node, &Node::WorldPosition, &Node::SetWorldPosition, &Vec3::z, z);
  }
  static void SetPosition2D(Node& node, Vec2 place) {
    // The present z is passed back in, so a move in the plane leaves the depth alone.
    node.SetWorldPosition({place.x, place.y, node.WorldPosition().z});
  }
  static void SetLocalX(Node& node, float x) {
    Set(node, &Node::LocalPosition, &Node::SetLocalPosition, &Vec3::x, x);
  }
  static void SetLocalY(Node& node, float y) {
    Set(node, &Node::LocalPosition, &Node::SetLocalPosition, &Vec3::y, y);
  }
  static void SetLocalZ(Node& node, float z) {
    Set(node, &Node::LocalPosition, &Node::SetLocalPosition, &Vec3::z, z);
  }
  static void MoveLocalX(Node& node, float x) { MoveLocalXYZ(node, x, 0, 0); }
  static void MoveLocalY(Node& node, float y) { MoveLocalXYZ(node, 0, y, 0); }
  static void MoveLocalZ(Node& node, float z) { MoveLocalXYZ(node, 0, 0, z); }
  // Adds to the present local place, where SetLocalX and its kin replace a part of it.
  static void MoveLocalXYZ(Node& node, float x, float y, float z) {
    node.SetLocalPosition(node.LocalPosition() + Vec3{x, y, z});
  }
  static void SetLocalScaleX(Node& node, float x) { node.SetScale({x, node.Scale().y, node.Scale().z}); }
  static void SetLocalScaleY(Node& node, float y) { node.SetScale({node.Scale().x, y, node.Scale().z}); }
  static void SetLocalScaleZ(Node& node, float z) { node.SetScale({node.Scale().x, node.Scale().y, z}); }
  static void SetColorAlpha(Graphic& graphic, float alpha) { graphic.SetAlpha(alpha); }

  // Turns something drawn pointing up towards a place in the world.
  static void LookAt2D(Node& node, Vec2 target, float angle = 0);
  static void LookAt2D(Node& node, const Node& target, float angle = 0) {
    LookAt2D(node, Vec2(target.WorldPosition()), angle);
  }

  template <class Do>
  static void Times(int count, const Do& act) {
    // A count of zero or less calls nothing.
    for (int i = 0; i < count; ++i) act();
  }

  static float Delta(float number, float delta) { return number + Random::Range(-delta, delta); }
  // The percent is a fraction: 200 with 0.1 gives a delta of 20, so a result between 180 and 220.
  static float DeltaPercent(float number, float percent) { return Delta(number, number * percent); }

  template <class List>
  static void Shuffle(List& list) {
    Random::Shuffle(list);
  }
  // The same seed and list always give the same order.
  template <class List>
  static void Shuffle(List& list, int seed) {
    // The standard fixes the numbers this generator yields for a seed, and the plain remainder
    // below adds nothing that differs between libraries, as std::shuffle could.
    std::mt19937 generator(static_cast<unsigned>(seed));
    // Swaps a random item of the first count ones into the last of those places, then leaves that
    // place alone. Three items take two swaps; an empty list or a single item takes none.
    for (size_t count = list.size(); count > 1; --count)
      std::swap(list[generator() % count], list[count - 1]);
  }

 private:
  // The getter and the setter must speak of the same space: a world place written back as a local
  // one would move a node whose parent is not at the origin.
  template <class Get, class Put>
  static void Set(Node& node, Get get, Put put, float Vec3::*part, float value) {
    Vec3 place = (node.*get)();
    place.*part = value;
    (node.*put)(place);
  }
};
