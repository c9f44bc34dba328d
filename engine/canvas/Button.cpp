#include "engine/canvas/Button.h"

#include "engine/canvas/Image.h"
#include "engine/object/World.h"
#include "engine/time/Tween.h"

COMPONENT(Button);

void Button::SetInteractable(bool value) {
  if (value == interactable) return;
  interactable = value;
  // The whole face pales, whatever it is made of.
  for (Graphic* part : node().GetInChildren<Graphic>()) part->SetAlpha(value ? 1.f : 0.5f);
}

void Button::AddListener(Action<> action) { listeners_.push_back(std::move(action)); }
void Button::RemoveListener(const Action<>& action) { std::erase(listeners_, action); }

void Button::Press() {
  if (!interactable || !enabled()) return;
  // Listeners may leave, or destroy this button, while they are called.
  for (const Action<>& listener : std::vector(listeners_)) Guarded("button", [&] { listener(); });
}

void Button::OnPointerDown(const PointerEvent&) {
  if (!interactable || !animate || isDown_) return;
  isDown_ = true;
  restScale_ = node().Scale();
  node().SetScale({restScale_.x * 0.94f, restScale_.y * 0.94f, restScale_.z});
}

void Button::Release() {
  if (!std::exchange(isDown_, false)) return;
  node().SetScale(restScale_);
}

void Button::OnPointerUp(const PointerEvent&) { Release(); }
void Button::OnDisable() { Release(); }

void Button::OnPointerClick(const PointerEvent&) {
  if (!interactable) return;
  onAnyTap();
  Press();
}
