#include "engine/draw/Outline.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Pixels.h"

// How far a round brush reaches to each side, so many rows from its middle: fully, and in part.
struct BrushRow {
  int full = -1;
  std::vector<int> edge;  // the weights of the pixels beyond
};
static BrushRow RowOfBrush(float radius, int dy) {
  BrushRow row;
  for (int dx = 0;; ++dx) {
    // Its edge is a pixel soft.
    float inside = radius + 0.5f - std::hypot(static_cast<float>(dx), static_cast<float>(dy));
    int weight = static_cast<int>(std::clamp(inside, 0.f, 1.f) * 256);
    if (weight == 0) return row;
    weight == 256 ? static_cast<void>(row.full = dx) : row.edge.push_back(weight);
  }
}

Shape Shape::Grown(float radius) const {
  Shape grown{width, height, alpha};
  int reach = static_cast<int>(std::ceil(radius));
  std::vector<BrushRow> brush;
  for (int dy = 0; dy <= reach; ++dy) brush.push_back(RowOfBrush(radius, dy));
  // Each row is widened step by step, and goes to the rows above and below when it is as wide as the brush is
  // there.
  auto count = static_cast<size_t>(width);
  std::vector<uint8_t> wide(count);
  auto raiseBy = [&](uint8_t* to, const uint8_t* from, int dx, int weight) {
    if (dx >= width) return;
    RaiseRow(to + dx, from, width - dx, weight);
    if (dx) RaiseRow(to, from + dx, width - dx, weight);
  };
  for (int y = 0; y < height; ++y) {
    const uint8_t* from = &alpha[static_cast<size_t>(y) * count];
    if (std::all_of(from, from + count, [](uint8_t covered) { return covered == 0; })) continue;
    std::fill(wide.begin(), wide.end(), uint8_t{0});
    int reached = -1;
    for (int dy = reach; dy >= 0; --dy) {
      const BrushRow& row = brush[static_cast<size_t>(dy)];
      while (reached < row.full) raiseBy(wide.data(), from, ++reached, 256);
      for (int target : {y - dy, y + dy}) {
        if (target < 0 || target >= height) continue;
        uint8_t* to = &grown.alpha[static_cast<size_t>(target) * count];
        if (row.full >= 0) RaiseRow(to, wide.data(), width);
        for (size_t i = 0; i < row.edge.size(); ++i)
          raiseBy(to, from, row.full + 1 + static_cast<int>(i), row.edge[i]);
        if (dy == 0) break;
      }
    }
  }
  return grown;
}
