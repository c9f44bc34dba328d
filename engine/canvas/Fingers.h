#pragma once

#include <cstdint>

#include "engine/object/Vec.h"

// The fingers on a touch screen. Each taps for itself, whatever the others do. Only where something can be
// pinched two do that, and tap nothing.
class Fingers {
 public:
  static void Down(int64_t finger, Vec2 position);
  static void Move(int64_t finger, Vec2 position);
  static void Up(int64_t finger, Vec2 position);
  // None is down, even if nobody has said that it left.
  static void AllLeft();

  // Pixels that a fingertip covers; 0 for a mouse. Next to a button that is smaller, where nothing else
  // answers, a tap means the button.
  static inline float tip = 0;
};
