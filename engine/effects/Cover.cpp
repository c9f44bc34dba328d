#include "engine/effects/Cover.h"

#include <algorithm>
#include <cmath>

#include "engine/object/World.h"

COMPONENT(Cover);

void Cover::SetHoles(std::vector<Hole> holes) {
  if (holes == holes_) return;
  holes_ = std::move(holes);
  World::changed = true;
}

// How far a point lies outside of a hole; negative inside.
static float Distance(const Cover::Hole& hole, Vec2 point) {
  Vec2 from = point - hole.center;
  if (hole.round)
    return (std::sqrt(from.x * from.x * hole.half.y * hole.half.y +
                      from.y * from.y * hole.half.x * hole.half.x) /
            std::max(1.f, std::max(hole.half.x, hole.half.y))) -
           std::min(hole.half.x, hole.half.y);
  float corner = std::min({hole.corner, hole.half.x, hole.half.y});
  float x = std::abs(from.x) - hole.half.x + corner, y = std::abs(from.y) - hole.half.y + corner;
  return Vec2{std::max(x, 0.f), std::max(y, 0.f)}.Length() + std::min(std::max(x, y), 0.f) - corner;
}

int Cover::HoleAt(Vec2 point) const {
  for (size_t i = 0; i < holes_.size(); ++i)
    if (holes_[i].half.x > 0 && Distance(holes_[i], point) <= 0) return static_cast<int>(i);
  return -1;
}

float Cover::Openness(Vec2 point) const {
  float open = 0;
  for (const Hole& hole : holes_)
    if (hole.half.x > 0) open = std::max(open, std::clamp(0.5f - Distance(hole, point) / softness, 0.f, 1.f));
  return open;
}

bool Cover::Covers(Vec2 point) const { return Graphic::Covers(point) && (blockHoles || HoleAt(point) < 0); }

void Cover::Draw(Painter& painter) {
  Rect rect = node().LocalRect();
  if (holes_.empty()) return painter.Fill(rect, color);
  // The holes are drawn small and stretched: their edges are soft anyway.
  constexpr float kStep = 5;
  int width = std::clamp(static_cast<int>(rect.w / kStep), 1, 1024),
      height = std::clamp(static_cast<int>(rect.h / kStep), 1, 1024);
  if (!mask_ || !(drawn_ == holes_) || !(drawnRect_ == rect)) {
    std::vector<uint32_t> pixels(static_cast<size_t>(width) * static_cast<size_t>(height));
    for (int y = 0; y < height; ++y)
      for (int x = 0; x < width; ++x) {
        Vec2 point{rect.x + (static_cast<float>(x) + 0.5f) * rect.w / static_cast<float>(width),
                   rect.y + rect.h - (static_cast<float>(y) + 0.5f) * rect.h / static_cast<float>(height)};
        pixels[static_cast<size_t>(y) * static_cast<size_t>(width) + static_cast<size_t>(x)] =
            static_cast<uint32_t>((1 - Openness(point)) * 255 + 0.5f) * 0x01010101u;
      }
    mask_ = std::make_shared<const Texture>(width, height, std::move(pixels));
    drawn_ = holes_;
    drawnRect_ = rect;
  }
  painter.DrawTexture(mask_, {0, 0, static_cast<float>(width), static_cast<float>(height)}, rect, color);
}
