/*
 * Turns drawing calls in a node's own units into a list of quads in screen pixels. Begin empties
 * the list and sets the screen's size, and SetPlace, which cuts its clip to that size, has to come
 * after it. The drawing calls end in Add, which joins them with the current place, alpha and clip
 * and keeps only quads that may show something.
 */
#include "engine/draw/Painter.h"

#include <algorithm>
#include <cmath>
#include <utility>

// Rectangles that don't meet come out with their ends reversed or equal, which IsEmpty takes as
// empty.
ScreenRect ScreenRect::Cut(const ScreenRect& o) const {
  return {std::max(x0, o.x0), std::max(y0, o.y0), std::min(x1, o.x1), std::min(y1, o.y1)};
}

Rect DrawQuad::Filled() const {
  if (!texture) return {0, 0, 1, 1};
  // Where edges were left out, the last pixel is transparent, and what is seen begins half a pixel later.
  auto within = [](float from, float length, float heldFrom, float heldLength) {
    // A source from 0 to 10 of which 2 to 8 is held starts at 2.5 / 10 = 0.25 and ends at 7.5 / 10
    // = 0.75.
    float start = heldFrom > from ? (heldFrom + 0.5f - from) / length : 0,
          end = heldFrom + heldLength < from + length ? (heldFrom + heldLength - 0.5f - from) / length : 1;
    return std::pair{start, end - start};
  };
  auto [x, w] = within(source.x, source.w, held.x, held.w);
  auto [y, h] = within(source.y, source.h, held.y, held.h);
  return {x, y, w, h};
}

ScreenRect DrawQuad::Bounds() const {
  Rect filled = Filled();
  Matrix m = place * Matrix{filled.w, 0, 0, filled.h, filled.x, filled.y};
  // When the quad is turned or mirrored, any corner may be the outermost, so all four are
  // compared.
  auto [left, right] = std::minmax({m.x, m.x + m.a, m.x + m.c, m.x + m.a + m.c});
  auto [top, bottom] = std::minmax({m.y, m.y + m.b, m.y + m.d, m.y + m.b + m.d});
  auto whole = [](float v) { return static_cast<int>(std::clamp(v, -1e6f, 1e6f)); };
  return {whole(std::floor(left)), whole(std::floor(top)), whole(std::ceil(right)), whole(std::ceil(bottom))};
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
  // Blending is back to normal after this, so SetAdditive has to follow SetPlace.
  additive_ = false;
}

// The determinant tells how areas grow, so its root is a mean for lengths: 2 by 8 gives 4.
float Painter::Zoom() const { return std::sqrt(std::abs(place_.Determinant())); }

void Painter::Add(const TexturePtr& texture, Rect source, Rect held, Rect rect, Color color) {
  color.a *= alpha_;
  if (color.a <= 0 || rect.w == 0 || rect.h == 0 || clip_.IsEmpty()) return;
  if (texture && !(source.w > 0 && source.h > 0)) return;
  // Local y runs up and the picture's y down, so (0,0) lands on the rectangle's top edge and the
  // second axis is negative.
  Matrix corner = place_ * Matrix{rect.w, 0, 0, -rect.h, rect.x, rect.y + rect.h};
  quads_.push_back({texture, source, held, corner, color, clip_, additive_});
  // Left out when it lies wholly outside, or shows nothing but transparent edges.
  Rect filled = quads_.back().Filled();
  if (filled.w <= 0 || filled.h <= 0 || quads_.back().Bounds().Cut(clip_).IsEmpty()) quads_.pop_back();
}

void Painter::DrawTexture(const TexturePtr& texture, Rect source, Rect rect, Color color) {
  Rect whole;
  if (texture) whole = {0, 0, static_cast<float>(texture->width()), static_cast<float>(texture->height())};
  Add(texture, source, whole, rect, color);
}

void Painter::Fill(Rect rect, Color color) { DrawTexture(nullptr, {}, rect, color); }

void Painter::Draw(const Sprite& sprite, Rect rect, Color color) {
  Add(sprite.texture, sprite.source, HeldPart(sprite), rect, color);
}

void Painter::DrawPart(const Sprite& sprite, Rect part, Rect rect, Color color) {
  const Rect& s = sprite.source;
  // The y of a part counts from the bottom: y = 0 with h = 0.25 is the source's last quarter, from
  // 0.75 on.
  Add(sprite.texture, {s.x + part.x * s.w, s.y + (1 - part.y - part.h) * s.h, part.w * s.w, part.h * s.h},
      HeldPart(sprite), rect, color);
}

void Painter::DrawRadial(const Sprite& sprite, float amount, Rect rect, Color color) {
  // Add may drop the quad, and the sweep must not land on an earlier one then.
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
  // Borders of 20 and 20 in a width of 30 give kx = 0.75: each takes 15, and the middle column,
  // left without width, is dropped by Add.
  float xs[4] = {rect.x, rect.x + b.left * kx, rect.x + rect.w - b.right * kx, rect.x + rect.w};
  float ys[4] = {rect.y, rect.y + b.bottom * ky, rect.y + rect.h - b.top * ky, rect.y + rect.h};
  // These keep the full border even where kx and ky shrink it on the screen, so corners are
  // squeezed and not cut off.
  float us[4] = {0, b.left / sprite.size.x, 1 - b.right / sprite.size.x, 1};
  float vs[4] = {0, b.bottom / sprite.size.y, 1 - b.top / sprite.size.y, 1};
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column)
      DrawPart(sprite, {us[column], vs[row], us[column + 1] - us[column], vs[row + 1] - vs[row]},
               {xs[column], ys[row], xs[column + 1] - xs[column], ys[row + 1] - ys[row]}, color);
}
