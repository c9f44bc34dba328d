#pragma once

#include <optional>

#include "engine/canvas/Input.h"
#include "engine/object/Listeners.h"
#include "engine/time/Tween.h"

// Answers a tap. It has two switches: `enabled`, the component's own, and `interactable`; both must be on. It
// gives way a little while it is pressed, and looks pale while it cannot be used; neither touches the scale
// or alpha of its node.
class Button : public Component, public PointerHandler {
 public:
  bool interactable = true;
  bool animate = true;

  void SetInteractable(bool value);
  // Nor does a group above it keep it from being used.
  bool IsInteractable() const;
  void AddListener(Action<> action) { listeners_.Add(std::move(action)); }
  void RemoveAllListeners() { listeners_.Clear(); }
  // Does what a tap would do.
  void Press();
  // Called while a tap is answered that costs something: until half a second has passed, no other counts at
  // that place, so that a double tap pays once, whatever button has come there by then.
  static void RestAfterTap();

  void OnPointerDown(const PointerEvent&) override;
  void OnPointerUp(const PointerEvent&) override { Sink(0); }
  void OnPointerClick(const PointerEvent&) override;
  void OnDisable() override;

  // Played at each tap; set by the game.
  static inline Action<> onAnyTap;

  // How it is drawn just now.
  float Paleness() const { return interactable ? 1 : 0.5f; }
  Matrix Give() const;

  FIELDS(Button, interactable, animate)

 private:
  void Sink(float depth);

  static inline std::optional<Vec2> tapped_;  // while the tap is answered
  static inline Vec2 restsAt_;
  static inline double restsUntil_ = 0;

  Listeners<> listeners_;
  float sunk_ = 0;  // 1: pressed down
  Tween sinking_;
};
