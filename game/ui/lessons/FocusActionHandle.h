#pragma once

#include "engine/canvas/Input.h"
#include "engine/object/Node.h"

// The tap area of one hole of the tutorial overlay. Tells one tap from two, and notices a finger that stays.
class FocusActionHandle : public Component, public PointerHandler {
 public:
  int focusIndex = 0;
  float firstTapTime = 0;
  float timeBetweenTaps = 0.4f;
  bool doubleTapInitialized = false;
  bool isCheckDoubleTap = false, isCheckHold = false;
  float timeHold = 0.6f;
  bool isTouching = false;
  float timeTouching = 0;

  void OnPointerDown(const PointerEvent&) override;
  void OnPointerUp(const PointerEvent&) override;
  void OnDisable() override;

  FIELDS(FocusActionHandle, focusIndex, timeBetweenTaps, timeHold)

 private:
  Routine SingleTapLater();
  Routine WatchHold();
  void SingleTap();
  void EndTouch();

  RoutineHandle singleTap_, hold_;
};
