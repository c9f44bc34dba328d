#pragma once

#include "engine/object/Node.h"

// Fades, or shuts off from taps, everything on its node and below.
class CanvasGroup : public Component {
 public:
  float alpha = 1;
  bool interactable = true;  // its buttons can be used
  bool blocksTaps = true;    // what is tapped on it does not reach what lies below
  double answersFrom = 0;    // by Time::RealNow: taps on its buttons don't count before that

  void SetAlpha(float value);

  FIELDS(CanvasGroup, alpha, interactable, blocksTaps)
};
