#include "engine/draw/Painter.h"

#include <algorithm>

ScreenRect ScreenRect::Cut(const ScreenRect& o) const {
  return {std::max(x0, o.x0), std::max(y0, o.y0), std::min(x1, o.x1), std::min(y1, o.y1)};
}

void Painter::Begin(int width, int height) {
  quads_.clear();
  width_ = width;
  height_ = height;
  clip_ = {0, 0, width, height};
}

void Painter::SetPlace(const Matrix& localToScreen, float alpha, const ScreenRect& clip) {
  place_ = localToScreen;
  alpha_ = alpha;
  clip_ = clip.Cut({0, 0, width_, height_});
  additive_ = false;
}

float Painter::Zoom() const { return std::sqrt(std::abs(place_.Determinant())); }

void Painter::DrawTexture(const TexturePtr& texture, Rect source, Rect rect, Color color) {
  color.a *= alpha_;
  if (color.a <= 0 || rect.w == 0 || rect.h == 0 || clip_.IsEmpty()) return;
  Matrix corner = place_ * Matrix{rect.w, 0, 0, -rect.h, rect.x, rect.y + rect.h};
  // Left out when it lies wholly outside.
  auto [left, right] =
      std::minmax({corner.x, corner.x + corner.a, corner.x + corner.c, corner.x + corner.a + corner.c});
  auto [top, bottom] =
      std::minmax({corner.y, corner.y + corner.b, corner.y + corner.d, corner.y + corner.b + corner.d});
  if (right <= clip_.x0 || left >= clip_.x1 || bottom <= clip_.y0 || top >= clip_.y1) return;
  quads_.push_back({texture, source, corner, color, clip_, additive_});
}

void Painter::Fill(Rect rect, Color color) { DrawTexture(nullptr, {}, rect, color); }

void Painter::Draw(const Sprite& sprite, Rect rect, Color color) {
  DrawTexture(sprite.texture, sprite.source, rect, color);
}

void Painter::DrawPart(const Sprite& sprite, Rect part, Rect rect, Color color) {
  const Rect& s = sprite.source;
  DrawTexture(sprite.texture,
              {s.x + part.x * s.w, s.y + (1 - part.y - part.h) * s.h, part.w * s.w, part.h * s.h}, rect,
              color);
}

void Painter::DrawRadial(const Sprite& sprite, float amount, Rect rect, Color color) {
  size_t before = quads_.size();
  if (amount > 0) Draw(sprite, rect, color);
  if (quads_.size() > before) quads_.back().sweep = amount;
}

void Painter::DrawSliced(const Sprite& sprite, Rect rect, Color color) {
  const Border& b = sprite.border;
  if (b.IsEmpty()) return Draw(sprite, rect, color);
  // A rectangle too small for its borders gets them shrunk.
  float kx = std::min(1.f, rect.w / std::max(1.f, b.left + b.right));
  float ky = std::min(1.f, rect.h / std::max(1.f, b.bottom + b.top));
  float xs[4] = {rect.x, rect.x + b.left * kx, rect.x + rect.w - b.right * kx, rect.x + rect.w};
  float ys[4] = {rect.y, rect.y + b.bottom * ky, rect.y + rect.h - b.top * ky, rect.y + rect.h};
  float us[4] = {0, b.left / sprite.size.x, 1 - b.right / sprite.size.x, 1};
  float vs[4] = {0, b.bottom / sprite.size.y, 1 - b.top / sprite.size.y, 1};
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column)
      DrawPart(sprite, {us[column], vs[row], us[column + 1] - us[column], vs[row + 1] - vs[row]},
               {xs[column], ys[row], xs[column + 1] - xs[column], ys[row + 1] - ys[row]}, color);
}
