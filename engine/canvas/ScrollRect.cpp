/*
 * Moves the content by one quantity, the offset of the view's corner from the content's. Dragging,
 * wheel, tween, inertia and layout reach the content through SetOffset, which also tells the
 * listeners; only Prepare and ShiftOffset place it directly. Inside gives the range where it may
 * rest. A drag starts the routine Move, which measures the finger's speed and after the release
 * goes on with it. StopMovement comes before each new kind of movement, so that tween and inertia
 * never pull at once.
 */
#include "engine/canvas/ScrollRect.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Stage.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

COMPONENT(ScrollRect);

namespace {

constexpr float kSlowdown = 3.0f;  // per second: inertia loses 95 % of its speed in one
constexpr float kSpring = 12.0f;   // per second: how fast the ends come back
constexpr float kSlowest = 15;     // units a second below which it rests
constexpr float kSeen = 100;       // and above which one sees that it moves
constexpr float kWheelStep = 180;  // units that one click of a mouse's wheel moves

// Beyond its ends the content follows the finger less and less.
float Stretched(float offset, float max, float view) {
  float over = offset < 0 ? offset : offset > max ? offset - max : 0;
  if (over == 0 || view <= 0) return offset;
  // The give nears one view's length but never reaches it: in a view of 500, a finger 100 past the
  // end moves the content by about 50.
  float give = (1 - 1 / (std::abs(over) * 0.55f / view + 1)) * view;
  return offset < 0 ? -give : max + give;
}

}  // namespace

void ScrollRect::Prepare() {
  // Runs once, as a second run would put the content back to its start. Without content it is not
  // marked as done, so a later call can still do it.
  if (prepared_ || !content) return;
  prepared_ = true;
  if (!View().GetComponent<RectMask>()) View().AddComponent<RectMask>();
  // The size is read before the anchors change and set again after them, so that new anchors do
  // not alter it.
  Vec2 size = content->Size(), min = content->anchorMin(), max = content->anchorMax(),
       pivot = content->pivot();
  Vec3 place = content->AnchoredPosition();
  if (horizontal) min.x = max.x = pivot.x = place.x = 0;
  if (vertical) min.y = max.y = pivot.y = 1, place.y = 0;
  content->SetAnchors(min, max);
  content->SetPivot(pivot);
  content->SetSize(size);
  content->SetAnchoredPosition(place);
}

Vec2 ScrollRect::ContentSize() const { return content ? content->Size() * Vec2(content->Scale()) : Vec2(); }

Vec2 ScrollRect::MaxOffset() const {
  Vec2 hidden = ContentSize() - ViewSize();
  return {std::max(0.f, hidden.x), std::max(0.f, hidden.y)};
}

Vec2 ScrollRect::Offset() const {
  if (!content) return {};
  Rect view = View().LocalRect(), rect = content->LocalRect();
  Vec3 place = content->LocalPosition(), scale = content->Scale();
  // Y points up in the nodes but the offset grows downwards, so y is the content's top less the
  // view's top: content pushed up by 100 gives 100.
  return {view.x - (place.x + rect.x * scale.x), place.y + (rect.y + rect.h) * scale.y - (view.y + view.h)};
}

void ScrollRect::SetOffset(Vec2 offset) {
  if (!content) return;
  Vec2 by = offset - Offset();
  if (!horizontal) by.x = 0;
  if (!vertical) by.y = 0;
  // Steps below a hundredth of a unit are dropped, so Arrange can call this again and again
  // without waking the listeners.
  if (std::abs(by.x) < 0.01f && std::abs(by.y) < 0.01f) return;
  content->SetAnchoredPosition(content->AnchoredPosition() + Vec3(-by.x, by.y));
  OnScrolled();
  if (!onScroll.IsEmpty()) onScroll(Position());
}

void ScrollRect::ShiftOffset(Vec2 by) {
  // The grabbed offset shifts too, else the next OnDrag would undo the change. No listener is
  // told, and content must be set.
  content->SetAnchoredPosition(content->AnchoredPosition() + Vec3(-by.x, by.y));
  grabbedOffset_ = grabbedOffset_ + by;
}

// The offset of content that has not been moved.
Vec2 ScrollRect::Start() const {
  if (!centered) return {};
  Vec2 spare = ViewSize() - ContentSize();
  // Content of 300 in a view of 500 starts at -100, which leaves 100 free on both sides. Larger
  // content starts at 0.
  return {std::min(0.f, -spare.x / 2), std::min(0.f, -spare.y / 2)};
}

Vec2 ScrollRect::Inside(Vec2 offset) const {
  Vec2 max = MaxOffset(), start = Start();
  return {std::clamp(offset.x, start.x, start.x + max.x), std::clamp(offset.y, start.y, start.y + max.y)};
}

Vec2 ScrollRect::Position() const {
  Vec2 max = MaxOffset(), offset = Offset();
  // With nothing to scroll, the answer is left and top, which also avoids a division by zero. Of
  // 400 hidden units, an offset of 100 from the top gives 0.75.
  return {max.x > 0 ? offset.x / max.x : 0, max.y > 0 ? 1 - offset.y / max.y : 1};
}

void ScrollRect::SetPosition(Vec2 normalized) {
  StopMovement();
  if (!content) return;
  Prepare();
  // The content must have its final size before MaxOffset is measured, or the position would refer
  // to the old length.
  Layout::Rebuild(*content);
  Vec2 max = MaxOffset();
  SetOffset(Inside({normalized.x * max.x, (1 - normalized.y) * max.y}));
}

Vec2 ScrollRect::PositionOf(const Node& item) const {
  if (!content) return Position();
  Layout::Rebuild(*content);
  Vec2 max = MaxOffset(), view = ViewSize(), now = Position();
  Vec2 middle = content->WorldMatrix().Inverse() * (item.WorldMatrix() * item.LocalRect().Center());
  Rect rect = content->LocalRect();
  Vec2 scale = content->Scale();
  // Distance from the content's upper left corner to the item's middle, less half a view. With
  // content 1000 high, a view of 400 and a middle 500 down, that is 300 of 600 hidden units, so
  // 0.5.
  float x = (middle.x - rect.x) * scale.x - view.x / 2,
        y = (rect.y + rect.h - middle.y) * scale.y - view.y / 2;
  return {horizontal && max.x > 0 ? std::clamp(x / max.x, 0.f, 1.f) : now.x,
          vertical && max.y > 0 ? 1 - std::clamp(y / max.y, 0.f, 1.f) : now.y};
}

Tween ScrollRect::MoveTo(Vec2 normalized, float seconds) {
  if (content) Layout::Rebuild(*content);
  Vec2 max = MaxOffset();
  return GlideTo({normalized.x * max.x, (1 - normalized.y) * max.y}, seconds);
}

Tween ScrollRect::GlideTo(Vec2 target, float seconds) {
  StopMovement();
  // The goal is kept so that OnWheel can add to it while the tween still runs.
  Vec2 from = Offset(), to = goal_ = Inside(target);
  moving_ =
      Tween::Value(this, 0, 1, seconds, [this, from, to](float t) { SetOffset(from + (to - from) * t); });
  return moving_.UseRealTime();
}

void ScrollRect::SetLocked(bool locked) {
  locked_ = locked;
  // Move then goes on as after a release, and the later OnEndDrag does nothing, as it finds no
  // drag.
  if (locked) dragging_ = false;
}

void ScrollRect::StopMovement() {
  moving_.Kill();
  inertia_.Stop();
  speed_ = {};
}

void ScrollRect::OnDisable() {
  StopMovement();
  dragging_ = held_ = false;
  if (content) SetOffset(Inside(Offset()));
}

// Content that has become shorter must not leave the view on emptiness.
void ScrollRect::Arrange() {
  // Whatever moves the content now brings it inside by itself; correcting it here would fight the
  // finger or the spring.
  if (!content || dragging_ || held_ || inertia_.IsRunning() || moving_.IsAlive()) return;
  Prepare();
  SetOffset(Inside(Offset()));
}

// --- the finger

Vec2 ScrollRect::Finger(const PointerEvent& event) const {
  Vec2 at = Stage::ToScreen(View()).Inverse() * event.position;
  // X is turned round so that the finger's way has the sign of the offset: to the left and up both
  // scroll forward.
  return {-at.x, at.y};
}

bool ScrollRect::Catches() const {
  if (locked_ || dragging_ || !inertia_.IsRunning()) return false;
  // The spring's pull counts as speed: content at rest but 10 units past its end comes back at
  // 120, and is caught.
  Vec2 offset = Offset(), speed = speed_ + (Inside(offset) - offset) * kSpring;
  return (horizontal && std::abs(speed.x) > kSeen) || (vertical && std::abs(speed.y) > kSeen);
}

void ScrollRect::OnPointerDown(const PointerEvent&) {
  if (locked_) return;
  // Must be read before StopMovement, which ends both.
  held_ = inertia_.IsRunning() || moving_.IsAlive();
  StopMovement();
}

// Stopped half way and not dragged on, it still comes to a place where it may rest.
void ScrollRect::OnPointerUp(const PointerEvent&) {
  if (std::exchange(held_, false) && !OnReleased()) inertia_ = StartRoutine(Move());
}

void ScrollRect::OnBeginDrag(const PointerEvent& event) {
  StopMovement();
  dragging_ = true;
  held_ = false;
  grabbedAt_ = Finger(event);
  grabbedOffset_ = Offset();
  inertia_ = StartRoutine(Move());
  onBeginDrag();
}

void ScrollRect::OnDrag(const PointerEvent& event) {
  if (!dragging_) return;
  // Reckoned from where the drag began, not from the last event, so stretching at the ends is not
  // applied twice and is undone when the finger returns.
  Vec2 wanted = grabbedOffset_ + Finger(event) - grabbedAt_;
  if (!elastic) return SetOffset(Inside(wanted));
  Vec2 start = Start(), max = MaxOffset(), view = ViewSize(), moved = wanted - start;
  SetOffset(start + Vec2{Stretched(moved.x, max.x, view.x), Stretched(moved.y, max.y, view.y)});
}

void ScrollRect::OnEndDrag(const PointerEvent&) {
  if (!std::exchange(dragging_, false)) return;
  // Otherwise Move keeps running and, now that dragging_ is false, turns to inertia and spring.
  if (OnReleased()) inertia_.Stop();
  onEndDrag();
}

bool ScrollRect::OnWheel(float steps) {
  if (!WantsDrag()) return false;
  // Further clicks of the wheel add to the way that is still ahead.
  Vec2 by = vertical ? Vec2{0, -steps * kWheelStep} : Vec2{-steps * kWheelStep, 0};
  GlideTo((moving_.IsAlive() ? goal_ : Offset()) + by, 0.2f).OnComplete({this, [this] { onEndDrag(); }});
  return true;
}

// Measures the finger's speed while it drags, and goes on with it when it has left.
Routine ScrollRect::Move() {
  Vec2 last = Offset();
  while (true) {
    co_await NextFrame();
    float seconds = Time::RealDelta();
    // No time has passed, and the speed below divides by it.
    if (seconds <= 0) continue;
    Vec2 now = Offset();
    if (dragging_) {
      // A running average, so one jerky frame does not decide the throw: at 60 frames a second a
      // third of the difference is taken over each time.
      speed_ = speed_ + ((now - last) * (1 / seconds) - speed_) * std::min(1.f, seconds * 20);
      last = now;
      continue;
    }
    Vec2 edge = Inside(now), over = now - edge;
    if (!inertia) speed_ = {};
    float rest = std::exp(-kSlowdown * seconds), back = std::exp(-kSpring * seconds);
    speed_ = {speed_.x * (over.x == 0 ? rest : back), speed_.y * (over.y == 0 ? rest : back)};
    // Past an end, the excess shrinks by the spring while speed still adds to it. At 60 frames a
    // second, 50 units too far become about 41, plus what the speed adds.
    Vec2 next = edge + over * back + speed_ * seconds;
    if (!elastic) next = Inside(next);
    if (speed_.Length() < kSlowest && over.Length() < 0.5f) break;
    SetOffset(next);
    // Nothing moved, because the step was too small, an inelastic end was reached or the direction
    // is not scrolled; without this the routine might run on with speed left.
    if (Offset() == now) break;
  }
  speed_ = {};
  // Takes away the last half unit that the loop lets pass.
  SetOffset(Inside(Offset()));
}
