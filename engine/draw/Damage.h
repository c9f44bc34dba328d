#pragma once

#include <cstdint>
#include <vector>

#include "engine/draw/Painter.h"

// The places of a picture that must be drawn again.
class Damage {
 public:
  void Begin(int width, int height);  // nothing so far
  void Add(const ScreenRect& place);

  // Covers all that was added, and a little around it; none overlaps another.
  std::vector<ScreenRect> Areas() const;

 private:
  static constexpr int kTile = 16;

  int width_ = 0, height_ = 0, columns_ = 0, rows_ = 0;
  std::vector<uint8_t> tiles_;
};
