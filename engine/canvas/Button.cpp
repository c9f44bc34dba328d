#include "engine/canvas/Button.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/object/World.h"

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

void Button::OnPointerClick(const PointerEvent&) {
  if (!IsInteractable()) return;
  onAnyTap();
  Press();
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
