#include "game/ui/widgets/MoveLine.h"

#include <algorithm>
#include <cmath>

#include "engine/time/Time.h"

COMPONENT(MoveLine);

void MoveLine::SetUpMove(Vec3 endPos, Action<> callBack) {
  if (!objMove) objMove = &node();
  startPos = objMove->WorldPosition();
  targetPos = endPos;
  onFinish = std::move(callBack);
  distanceX = std::abs(startPos.x - targetPos.x);
  speed = distanceX / timeMove;
  elapsed_ = 0;
  moveFinish = false;
}

static float Toward(float from, float to, float most) { return from + std::clamp(to - from, -most, most); }

void MoveLine::OnUpdate() {
  if (moveFinish) return;
  Vec3 now = objMove->WorldPosition();
  float way = targetPos.x - startPos.x;
  if (std::abs(way) < kStraight) {
    // There is no arc over a target straight above or below: the way is measured by the time alone.
    elapsed_ += Time::Delta();
    float part = timeMove > 0 ? std::min(1.f, elapsed_ / timeMove) : 1;
    nextPos = {targetPos.x, startPos.y + part * (targetPos.y - startPos.y), now.z};
  } else {
    float x = Toward(now.x, targetPos.x, speed * Time::Delta());
    float done = x - startPos.x;
    float arc = arcHeight * done * (x - targetPos.x) / (-0.25f * way * way);
    nextPos = {x, startPos.y + std::clamp(done / way, 0.f, 1.f) * (targetPos.y - startPos.y) + arc, now.z};
  }
  objMove->SetWorldPosition(nextPos);
  Vec2 left = Vec2(targetPos) - Vec2(nextPos);
  if (left.x * left.x + left.y * left.y >= 1e-10f) return;
  moveFinish = true;
  onFinish();
}
