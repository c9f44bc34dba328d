#pragma once

#include "engine/canvas/Input.h"
#include "engine/object/Listeners.h"

// A switch. The node "on" below it is shown while it is on, the node "off" while it is not.
class Toggle : public Component, public PointerHandler {
 public:
  bool isOn = false;
  bool interactable = true;
  Ref<Node> on, off;

  void SetIsOn(bool value);  // raises onChange if that is new
  Listeners<bool> onChange;

  void OnEnable() override { Show(); }
  void OnPointerClick(const PointerEvent&) override;

  FIELDS(Toggle, isOn, interactable, on, off)

 private:
  void Show();
};
