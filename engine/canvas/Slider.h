#pragma once

#include "engine/canvas/Image.h"
#include "engine/canvas/Input.h"
#include "engine/object/Listeners.h"

// A number that the player sets by moving a handle from left to right. The image "fill" below it is filled up
// to the node "handle".
class Slider : public Component, public PointerHandler {
 public:
  float value = 0, min = 0, max = 1;
  bool whole = false;  // takes whole numbers only
  bool interactable = true;
  Ref<Image> fill;
  Ref<Node> handle;

  void SetValue(float newValue);  // raises onChange if that is new
  Listeners<float> onChange;

  void OnEnable() override { Show(); }
  bool WantsDrag() const override { return interactable; }
  void OnPointerDown(const PointerEvent& event) override { Follow(event); }
  void OnDrag(const PointerEvent& event) override { Follow(event); }

  FIELDS(Slider, value, min, max, whole, interactable, fill, handle)

 private:
  void Follow(const PointerEvent& event);
  void Show();
};
