#pragma once

#include "engine/canvas/Input.h"
#include "engine/object/Action.h"
#include "engine/time/Tween.h"

// Gives way under a finger and springs back.
class ButtonAnim : public Component, public PointerHandler {
 public:
  Ref<Node> objectScale;  // what is scaled; its own node if none is named
  Action<> actionClick;   // run as the finger goes down

  void OnEnable() override;
  void OnDestroy() override;
  void OnPointerDown(const PointerEvent&) override;
  void OnPointerUp(const PointerEvent&) override;
  void SetAction(Action<> action) { actionClick = std::move(action); }
  // Draws the eye to the button.
  void ZoomButton();

  FIELDS(ButtonAnim, objectScale)

 private:
  Vec3 startScale_;
  bool getScale_ = false;
  Tween sequenceUp_, sequenceDown_;
};

// The same for large buttons, which move less.
class ButtonAnimBig : public Component, public PointerHandler {
 public:
  Ref<Node> objectScale;

  void OnDestroy() override;
  void OnPointerDown(const PointerEvent&) override;
  void OnPointerUp(const PointerEvent&) override;

  FIELDS(ButtonAnimBig, objectScale)

 private:
  Tween sequenceUp_, sequenceDown_;
};
