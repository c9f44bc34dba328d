#include "engine/draw/Damage.h"

#include <algorithm>

void Damage::Begin(int width, int height) {
  width_ = width;
  height_ = height;
  columns_ = (width + kTile - 1) / kTile;
  rows_ = (height + kTile - 1) / kTile;
  tiles_.assign(static_cast<size_t>(columns_) * static_cast<size_t>(rows_), 0);
}

void Damage::Add(const ScreenRect& place) {
  ScreenRect seen = place.Cut({0, 0, width_, height_});
  if (seen.IsEmpty()) return;
  int from = seen.x0 / kTile, to = (seen.x1 - 1) / kTile + 1;
  for (int y = seen.y0 / kTile; y <= (seen.y1 - 1) / kTile; ++y)
    std::fill(tiles_.begin() + y * columns_ + from, tiles_.begin() + y * columns_ + to, uint8_t{1});
}

std::vector<ScreenRect> Damage::Areas() const {
  std::vector<ScreenRect> areas;
  std::vector<uint8_t> left = tiles_;
  auto row = [&](int y) { return left.begin() + y * columns_; };
  for (int y = 0; y < rows_; ++y)
    for (int x = 0; x < columns_; ++x) {
      if (!row(y)[x]) continue;
      // A run of tiles, and as many rows below as have all of them.
      int end = x, bottom = y;
      while (end < columns_ && row(y)[end]) ++end;
      do std::fill(row(bottom) + x, row(bottom) + end, uint8_t{0});
      while (++bottom < rows_ && std::find(row(bottom) + x, row(bottom) + end, 0) == row(bottom) + end);
      areas.push_back(
          ScreenRect{x * kTile, y * kTile, end * kTile, bottom * kTile}.Cut({0, 0, width_, height_}));
      x = end;
    }
  return areas;
}
