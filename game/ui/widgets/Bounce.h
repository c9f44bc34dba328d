#pragma once

#include <initializer_list>

#include "engine/time/Tween.h"

struct BounceStep {
  float scale, seconds;
};

// Draws the eye to a row, a button or a picture: it goes through some sizes, the last of which it keeps.
Tween Bounce(Node* node, std::initializer_list<BounceStep> steps = {{1.2f, 0.25f}, {0.9f, 0.15f}, {1, 0.1f}});
