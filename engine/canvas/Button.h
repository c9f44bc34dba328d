#pragma once

#include <vector>

#include "engine/canvas/Input.h"
#include "engine/object/Action.h"

// Answers a tap. It has two switches: `enabled`, the component's own, and `interactable`; both must be on. It gives way
// a little while it is pressed, and looks pale while it cannot be used.
class Button : public Component, public PointerHandler {
 public:
  bool interactable = true;
  bool animate = true;

  void SetInteractable(bool value);
  void AddListener(Action<> action);
  void RemoveListener(const Action<>& action);
  void RemoveAllListeners() { listeners_.clear(); }
  // Does what a tap would do.
  void Press();

  void OnPointerDown(const PointerEvent&) override;
  void OnPointerUp(const PointerEvent&) override;
  void OnPointerClick(const PointerEvent&) override;
  void OnDisable() override;

  // Played at each tap; set by the game.
  static inline Action<> onAnyTap;

  FIELDS(Button, interactable, animate)

 private:
  void Release();

  std::vector<Action<>> listeners_;
  Vec3 restScale_;
  bool isDown_ = false;
};
