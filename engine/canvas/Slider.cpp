/*
 * Turns a press or drag into a share of the width, then into a value. SetValue alone stores it,
 * moves fill and handle through Show, and raises onChange last.
 */
#include "engine/canvas/Slider.h"

#include <algorithm>
#include <cmath>

#include "engine/canvas/Stage.h"

COMPONENT(Slider);

void Slider::SetValue(float newValue) {
  newValue = std::clamp(newValue, std::min(min, max), std::max(min, max));
  if (whole) newValue = std::round(newValue);
  if (newValue == value) return;
  value = newValue;
  Show();
  onChange(value);
}

void Slider::Follow(const PointerEvent& event) {
  Rect rect = node().LocalRect();
  if (!interactable || rect.w <= 0) return;
  float x = (Stage::ToScreen(node()).Inverse() * event.position).x;
  // From 0 to 10, a finger at 30 % of the width gives 3.
  SetValue(min + (max - min) * std::clamp((x - rect.x) / rect.w, 0.f, 1.f));
}

void Slider::Show() {
  float part = max == min ? 0 : (value - min) / (max - min);
  if (fill) fill->SetFill(part);
  if (!handle) return;
  handle->SetAnchors({part, 0.5f}, {part, 0.5f});
  handle->SetAnchoredPosition({});
}
