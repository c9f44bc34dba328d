#include "engine/canvas/Button.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Screen.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

COMPONENT(Button);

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
  if (IsInteractable() && enabled()) listeners_();
}

void Button::OnPointerDown(const PointerEvent&) {
  if (animate && IsInteractable()) Sink(1);
}

void Button::OnPointerClick(const PointerEvent& event) {
  constexpr float kNear = 40;  // pixels at a height of 720
  if (!IsInteractable()) return;
  float distance = (event.position - restsAt_).Length() * 720 / static_cast<float>(Screen::height);
  if (Time::RealNow() < restsUntil_ && distance < kNear) return;
  tapped_ = event.position;
  onAnyTap();
  Press();
  tapped_.reset();
}

void Button::RestAfterTap() {
  if (!tapped_) return;
  restsAt_ = *tapped_;
  restsUntil_ = Time::RealNow() + 0.5;
}

void Button::OnDisable() {
  sinking_.Kill();
  sunk_ = 0;
}

// Down at once, up again with a little spring.
void Button::Sink(float depth) {
  if (depth == 0 && sunk_ == 0 && !sinking_.IsAlive()) return;
  sinking_.Kill();
  sinking_ = Tween::Floats(this, &sunk_, 1, &depth, depth > 0 ? 0.05f : 0.18f)
                 .SetEase(depth > 0 ? Ease::OutQuad : Ease::OutBack)
                 .UseRealTime();
}

Matrix Button::Give() const {
  float scale = 1 - 0.07f * sunk_;
  Vec2 middle = node().LocalRect().Center();
  return {scale, 0, 0, scale, middle.x * (1 - scale), middle.y * (1 - scale)};
}
