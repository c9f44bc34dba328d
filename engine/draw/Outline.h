#pragma once

#include <cstdint>
#include <vector>

// How opaque each pixel of a shape is, row by row.
struct Shape {
  int width = 0, height = 0;
  std::vector<uint8_t> alpha;

  // Grown by so many pixels on every side, with smooth edges. What would stand over is cut off: leave room.
  Shape Grown(float radius) const;
};
