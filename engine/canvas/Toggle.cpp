#include "engine/canvas/Toggle.h"

#include "engine/canvas/Button.h"

COMPONENT(Toggle);

void Toggle::SetIsOn(bool value) {
  if (value == isOn) return;
  isOn = value;
  Show();
  onChange(value);
}

void Toggle::OnPointerClick(const PointerEvent&) {
  if (!interactable) return;
  Button::onAnyTap();
  SetIsOn(!isOn);
}

void Toggle::Show() {
  if (on) on->SetActive(isOn);
  if (off) off->SetActive(!isOn);
}
