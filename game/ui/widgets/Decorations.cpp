#include "game/ui/widgets/Decorations.h"

#include <cmath>

#include "engine/time/Time.h"
#include "game/ui/widgets/Bounce.h"

COMPONENT(RotateEndless);
COMPONENT(RotateEndlessSmall);
COMPONENT(RotateTo3D);
COMPONENT(SimpleMoveEndless);
COMPONENT(SimpleScale);
COMPONENT(SimpleScaleEndless);
COMPONENT(SimpleScaleEndlessBasic);
COMPONENT(SimpleScaleEndlessDelay);
COMPONENT(MoveLineSin);
COMPONENT(UIDropDown);

void RotateEndless::OnEnable() {
  tRotate_ = Tween::RotateBy(&node(), {0, 0, -360}, timeRotate)
                 .SetEase(Ease::Linear)
                 .SetLoops(-1)
                 .SetClock(TweenClock::Calm);  // rays lie behind half the screen
}

void RotateEndlessSmall::OnEnable() {
  mySequence_.Kill();
  Sequence swing(this);
  for (float angle : {-10.f, 10.f, -10.f, 10.f})
    swing.Append(Tween::Rotate(&node(), {0, 0, angle}, 0.3f).SetEase(Ease::Linear));
  mySequence_ = swing.Wait(1).AsTween().SetLoops(-1);
}

void RotateTo3D::OnEnable() {
  if (!imageTransform) return;
  rotationSequence_ = Sequence(this)
                          .Append(Tween::Rotate(imageTransform.Get(), {0, 180, 0}, rotateDuration))
                          .Wait(idleDuration)
                          .Append(Tween::Rotate(imageTransform.Get(), {0, 0, 0}, rotateDuration))
                          .Wait(idleDuration)
                          .AsTween()
                          .SetLoops(-1);
}

void SimpleMoveEndless::OnEnable() {
  startPos_ = node().LocalPosition();
  mySequence_ = Sequence(this)
                    .Append(Tween::LocalMoveY(&node(), startPos_.y + 2, 0.25f))
                    .Append(Tween::LocalMoveY(&node(), startPos_.y - 2, 0.25f))
                    .Append(Tween::LocalMoveY(&node(), startPos_.y, 0.25f))
                    .Wait(2.5f)
                    .AsTween()
                    .SetLoops(-1);
}
void SimpleMoveEndless::OnDisable() {
  mySequence_.Kill();
  node().SetLocalPosition(startPos_);
}

void SimpleScale::OnEnable() {
  mySequence_.Kill();
  node().SetScale(hideWhenStart ? 0 : 0.8f);
  // The wait is in real time, the pop in the game's.
  mySequence_ = Tween::Delay(this, timeDelay, [this] {
                  mySequence_ = Bounce(&node(), {{1.04f, 0.12f}, {1, 0.12f}});
                }).UseRealTime();
}

// Scales through the given sizes, one after another, and rests; for ever.
static Tween Breathe(Component* on, std::initializer_list<float> sizes, float each, Ease ease, float rest) {
  Sequence bounce(on);
  for (float size : sizes) bounce.Append(Tween::Scale(&on->node(), size, each).SetEase(ease));
  if (rest > 0) bounce.Wait(rest);
  return bounce.AsTween().SetLoops(-1);
}

void SimpleScaleEndless::OnEnable() {
  mySequence_ = Breathe(this, {1.1f, 0.95f, 1.02f, 1}, 0.15f, Ease::OutQuad, 1.5f);
}
void SimpleScaleEndlessBasic::OnEnable() {
  node().SetScale(1);
  mySequence_ = Breathe(this, {1.05f, 1, 0.95f, 1}, 0.5f, Ease::Linear, 0);
}
void SimpleScaleEndlessDelay::OnEnable() {
  mySequence_ = Breathe(this, {1.05f, 0.97f, 1.02f, 1}, 0.15f, Ease::OutQuad, 1.8f);
}

void MoveLineSin::OnEnable() {
  if (!isGetPos_) startPos_ = node().LocalPosition();
  isGetPos_ = true;
  isEndMove = false;
  node().SetLocalPosition(startPos_);
  move_.Kill();
  move_ = Tween::LocalMoveX(&node(), startPos_.x + static_cast<float>(moveX), 1.8f).OnComplete({this, [this] {
                                                                                                  isEndMove =
                                                                                                      true;
                                                                                                }});
}
void MoveLineSin::OnUpdate() {
  if (isEndMove) return;
  Vec3 place = node().WorldPosition();
  place.y = distanceUpDown * std::sin(speedUpDown * static_cast<float>(Time::Now()));
  node().SetWorldPosition(place);
}

void UIDropDown::OnEnable() {
  drop_.Kill();
  node().SetScale(0.f);
  Vec3 place = node().LocalPosition();
  node().SetLocalPosition({place.x, 300, place.z});
  drop_ = Tween::Delay(this, timeDelay, [this] {
            node().SetScale(1);
            drop_ = Tween::LocalMoveY(&node(), 205, 0.5f).SetEase(Ease::OutBack);
          }).UseRealTime();
}
