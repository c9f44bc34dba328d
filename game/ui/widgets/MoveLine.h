#pragma once

#include "engine/object/Action.h"
#include "engine/object/Node.h"

// Carries an icon along an arc to a place in the world, in a fixed time.
class MoveLine : public Component {
 public:
  Vec3 targetPos;
  float timeMove = 0.5f;
  float speed = 40;           // worked out anew for each move
  float arcHeight = -20;      // how far the arc's middle lies off the straight line
  OptionalRef<Node> objMove;  // what is moved; its own node if none is named
  Vec3 startPos, nextPos;
  bool moveFinish = true;
  Action<> onFinish;
  float distanceX = 0;

  void OnUpdate() override;
  void SetUpMove(Vec3 endPos, Action<> onFinish);
  // Stops where it is; the callback is not called.
  void SetMoveFinish() { moveFinish = true; }
  float GetTimeMove() const { return timeMove; }

  FIELDS(MoveLine, timeMove, speed, arcHeight, objMove)

 private:
  static constexpr float kStraight = 0.001f;  // less than a tenth of a pixel
  float elapsed_ = 0;
};
