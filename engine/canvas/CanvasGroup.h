#pragma once

#include "engine/object/Node.h"

// Fades, or shuts off from taps, everything on its node and below.
class CanvasGroup : public Component {
 public:
  float alpha = 1;
  bool interactable = true;
  bool blocksTaps = true;

  void SetAlpha(float value);

  FIELDS(CanvasGroup, alpha, interactable, blocksTaps)
};
