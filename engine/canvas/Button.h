#pragma once

#include "engine/canvas/Input.h"
#include "engine/object/Listeners.h"
#include "engine/time/Tween.h"

// Answers a tap. It has two switches: `enabled`, the component's own, and `interactable`; both must be on. It
// gives way a little while it is pressed, and looks pale while it cannot be used; neither touches the scale
// or alpha of its node.
//
// A tap counts only for what the player has seen. Whoever taps twice means one button: for half a second
// another tap at that place counts for the same one alone, and only if the first has left all buttons as they
// were. What opens answers once it has opened; see CanvasGroup::answersFrom.
class Button : public Component, public PointerHandler {
 public:
  bool interactable = true;
  bool animate = true;
  bool costs = false;  // it has a price, which the player sees before it answers: see DoubleTap::ShowPrice

  void SetInteractable(bool value);
  // Nor does a group above it keep it from being used.
  bool IsInteractable() const;
  void AddListener(Action<> action) { listeners_.Add(std::move(action)); }
  void RemoveAllListeners() { listeners_.Clear(); }
  // Does what a tap would do.
  void Press();
  bool CountsAt(Vec2 place) const;  // a tap there, now
  // Called while a tap is answered that costs something, or that changes what the next one would mean though
  // the buttons stay: until half a second has passed no other counts at that place.
  static void RestAfterTap();

  void OnPointerDown(const PointerEvent&) override;
  void OnPointerUp(const PointerEvent&) override { Sink(0); }
  void OnPointerClick(const PointerEvent&) override;
  void OnEnable() override;
  void OnDisable() override;

  // Played at each tap; set by the game.
  static inline Action<> onAnyTap;

  // How it is drawn just now.
  float Paleness() const { return interactable ? 1 : 0.5f; }
  Matrix Give() const;

  FIELDS(Button, interactable, animate, costs)

 private:
  void Sink(float depth);

  Listeners<> listeners_;
  float sunk_ = 0;  // 1: pressed down
  Tween sinking_;
};
