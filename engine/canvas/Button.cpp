/*
 * Decides whether a tap on a button counts, runs its listeners and makes it give way.
 * OnPointerClick notes the tap in `last` and then calls the listeners, which may change that note
 * through RestAfterTap or TakeOne. The notes are shared by all buttons and by the DoubleTap
 * functions, because the rules hold for a place on the screen rather than for one button.
 */
#include "engine/canvas/Button.h"

#include <algorithm>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/DoubleTap.h"
#include "engine/canvas/Screen.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

COMPONENT(Button);

namespace {

struct Answered {
  Vec2 at;
  // Null while no button may take the second half of a double tap.
  const Button* by = nullptr;
  double until = 0;    // a tap at that place before this time is the second half of a double tap
  int changes = 0;     // the count below, when the tap came
  bool rests = false;  // see RestAfterTap
} last;
constexpr double kDoubleTap = 0.45;

// See DoubleTap::ShowPrice.
struct Price {
  Vec2 at;
  double until = 0;
} price;
constexpr double kToReadPrice = 0.9, kTapOn = 0.6;
DoubleTap::Press lastPress;

// Set only while OnPointerClick runs the listeners; at other times RestAfterTap and TakeOne do
// nothing.
bool isAnswering = false;
int changes = 0;  // how often any button came or went

bool IsNear(Vec2 at, Vec2 other) {
  constexpr float kNear = 40;  // pixels at a height of 720
  // At a height of 1440, 60 pixels count as 30 and are near.
  return (at - other).Length() * 720 / static_cast<float>(Screen::height) < kNear;
}
bool IsAtNewPrice(Vec2 at) { return Time::RealNow() < price.until && IsNear(at, price.at); }

}  // namespace

void Button::SetInteractable(bool value) {
  if (value == interactable) return;
  interactable = value;
  World::changed = true;
}

bool Button::IsInteractable() const {
  if (!interactable) return false;
  for (const Node* above = &node(); above; above = above->parent())
    if (auto* group = above->GetComponent<CanvasGroup>(); group && !group->interactable) return false;
  return true;
}

void Button::Press() {
  // CountsAt is not asked here, so presses made by code are free of the double tap rules.
  if (IsInteractable() && enabled()) listeners_();
}

void Button::OnPointerDown(const PointerEvent&) {
  if (animate && IsInteractable()) Sink(1);
}

bool Button::CountsAt(Vec2 at) const {
  double now = Time::RealNow();
  for (const Node* above = &node(); above; above = above->parent())
    if (auto* group = above->GetComponent<CanvasGroup>(); group && now < group->answersFrom) return false;
  if (costs && IsAtNewPrice(at)) return false;
  // After a tap on A at 10.0 s, one nearby at 10.2 counts only for A, and only if no button was
  // enabled or disabled since. From 10.45 on this rule lets any button answer.
  return !DoubleTap::IsSecond(at) || (last.by == this && last.changes == changes);
}

void Button::OnPointerClick(const PointerEvent& event) {
  if (!IsInteractable() || !CountsAt(event.position)) return;
  // Noted before the listeners run: they may alter it, and a button they show or hide must make
  // `changes` differ from the number kept here. The price is cleared first too, as a listener may
  // show a new one.
  last = {event.position, this, Time::RealNow() + kDoubleTap, changes};
  price.until = 0;
  isAnswering = true;
  onAnyTap();
  Press();
  isAnswering = false;
}

void Button::RestAfterTap() {
  if (isAnswering) last.by = nullptr, last.rests = true;
}

void DoubleTap::TakeOne() {
  if (isAnswering) last.by = nullptr;
}
bool DoubleTap::IsSecond(Vec2 place) { return Time::RealNow() < last.until && IsNear(place, last.at); }
// Whoever taps on has yet to see what it cost, or would cost.
void DoubleTap::Continue(Vec2 place) {
  if (last.rests && IsSecond(place)) last.until = Time::RealNow() + kDoubleTap;
  // A price shown at 10.0 rests until 10.9. A press at 10.1 leaves that as it is, one at 10.6
  // moves it to 11.2.
  if (IsAtNewPrice(place)) price.until = std::max(price.until, Time::RealNow() + kTapOn);
  lastPress = {place, lastPress.number + 1};
}
DoubleTap::Press DoubleTap::Last() { return lastPress; }
void DoubleTap::ShowPrice(Vec2 place) { price = {place, Time::RealNow() + kToReadPrice}; }
void DoubleTap::Forget() { last.until = 0; }
void DoubleTap::Spend(Vec2 place) { last = {place, nullptr, Time::RealNow() + kDoubleTap, changes}; }

void Button::OnEnable() { ++changes; }

void Button::OnDisable() {
  ++changes;
  sinking_.Kill();
  sunk_ = 0;
}

// Down at once, up again with a little spring.
void Button::Sink(float depth) {
  // A release without a press that sank the button starts no tween.
  if (depth == 0 && sunk_ == 0 && !sinking_.IsAlive()) return;
  sinking_.Kill();
  sinking_ = Tween::Floats(this, &sunk_, 1, &depth, depth > 0 ? 0.05f : 0.18f)
                 .SetEase(depth > 0 ? Ease::OutQuad : Ease::OutBack)
                 .UseRealTime();
}

Matrix Button::Give() const {
  float scale = 1 - 0.07f * sunk_;
  Vec2 middle = node().LocalRect().Center();
  // The shift keeps the middle in place: fully sunk, with the middle at 100, 93 + 7 is 100 again.
  return {scale, 0, 0, scale, middle.x * (1 - scale), middle.y * (1 - scale)};
}
