#include <SDL_image.h>

#include <algorithm>
#include <cmath>

#include "engine/draw/Renderer.h"

namespace {

uint32_t Pack(Color c) {
  auto part = [](float v) { return static_cast<uint32_t>(std::clamp(v, 0.f, 1.f) * 255 + 0.5f); };
  return part(c.r) | part(c.g) << 8 | part(c.b) << 16 | part(c.a) << 24;
}

// Each of the four bytes times k/255, two at a time.
uint32_t Times(uint32_t c, uint32_t k) {
  uint32_t rb = (c & 0xff00ff) * k + 0x800080, ga = (c >> 8 & 0xff00ff) * k + 0x800080;
  rb = (rb + (rb >> 8 & 0xff00ff)) >> 8 & 0xff00ff;
  ga = (ga + (ga >> 8 & 0xff00ff)) & 0xff00ff00;
  return rb | ga;
}

uint32_t Modulate(uint32_t c, uint32_t tint) {
  uint32_t out = 0;
  for (int shift = 0; shift < 32; shift += 8) {
    uint32_t product = (c >> shift & 255) * (tint >> shift & 255) + 128;
    out |= ((product + (product >> 8)) >> 8) << shift;
  }
  return out;
}

uint32_t Over(uint32_t below, uint32_t above) { return above + Times(below, 255 - (above >> 24)); }

uint32_t Plus(uint32_t below, uint32_t above) {
  uint32_t out = 0;
  for (int shift = 0; shift < 32; shift += 8) out |= std::min(255u, (below >> shift & 255) + (above >> shift & 255)) << shift;
  return out;
}

uint32_t Mix(uint32_t a, uint32_t b, uint32_t k) {  // k: 0..256
  uint32_t rb = ((a & 0xff00ff) * (256 - k) + (b & 0xff00ff) * k) >> 8 & 0xff00ff;
  uint32_t ga = ((a >> 8 & 0xff00ff) * (256 - k) + (b >> 8 & 0xff00ff) * k) & 0xff00ff00;
  return rb | ga;
}

}  // namespace

std::unique_ptr<Renderer> Renderer::MakeForMemory() { return std::make_unique<SoftRenderer>(); }

void SoftRenderer::Render(const Painter& painter, Color background) {
  width_ = painter.width();
  height_ = painter.height();
  pixels_.assign(static_cast<size_t>(width_) * height_, Pack(background));
  for (const DrawQuad& quad : painter.quads()) DrawQuadSoft(quad);
}

void SoftRenderer::DrawQuadSoft(const DrawQuad& quad) {
  const Matrix& m = quad.place;
  Matrix inverse = m.Inverse();
  float xs[4] = {m.x, m.x + m.a, m.x + m.c, m.x + m.a + m.c}, ys[4] = {m.y, m.y + m.b, m.y + m.d, m.y + m.b + m.d};
  ScreenRect box = ScreenRect{static_cast<int>(std::floor(*std::min_element(xs, xs + 4))), static_cast<int>(std::floor(*std::min_element(ys, ys + 4))),
                              static_cast<int>(std::ceil(*std::max_element(xs, xs + 4))), static_cast<int>(std::ceil(*std::max_element(ys, ys + 4)))}
                       .Cut(quad.clip);
  if (box.IsEmpty() || inverse.Determinant() == 0) return;
  Color c = quad.color;
  uint32_t tint = Pack({c.r * c.a, c.g * c.a, c.b * c.a, c.a});
  const Texture* texture = quad.texture.get();
  const uint32_t* source = texture ? texture->Pixels().data() : nullptr;
  int minX = static_cast<int>(quad.source.x), minY = static_cast<int>(quad.source.y);
  int maxX = static_cast<int>(std::ceil(quad.source.x + quad.source.w)) - 1, maxY = static_cast<int>(std::ceil(quad.source.y + quad.source.h)) - 1;
  for (int y = box.y0; y < box.y1; ++y) {
    uint32_t* row = pixels_.data() + static_cast<size_t>(y) * width_;
    for (int x = box.x0; x < box.x1; ++x) {
      Vec2 at = inverse * Vec2{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
      if (at.x < 0 || at.y < 0 || at.x >= 1 || at.y >= 1) continue;
      if (quad.sweep < 1) {
        float turn = std::atan2(at.x - 0.5f, 0.5f - at.y) / 6.2831853f;
        if ((turn < 0 ? turn + 1 : turn) > quad.sweep) continue;
      }
      uint32_t color = tint;
      if (texture) {
        float u = quad.source.x + at.x * quad.source.w - 0.5f, v = quad.source.y + at.y * quad.source.h - 0.5f;
        int iu = static_cast<int>(std::floor(u)), iv = static_cast<int>(std::floor(v));
        auto ku = static_cast<uint32_t>((u - static_cast<float>(iu)) * 256), kv = static_cast<uint32_t>((v - static_cast<float>(iv)) * 256);
        int u0 = std::clamp(iu, minX, maxX), u1 = std::clamp(iu + 1, minX, maxX);
        const uint32_t* upper = source + static_cast<size_t>(std::clamp(iv, minY, maxY)) * texture->width();
        const uint32_t* lower = source + static_cast<size_t>(std::clamp(iv + 1, minY, maxY)) * texture->width();
        color = Mix(Mix(upper[u0], upper[u1], ku), Mix(lower[u0], lower[u1], ku), kv);
        if (tint != 0xffffffff) color = Modulate(color, tint);
      }
      if (color) row[x] = quad.additive ? Plus(row[x], color) : Over(row[x], color);
    }
  }
}

bool SoftRenderer::SavePng(const std::string& path) const {
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(pixels_.data()), width_, height_, 32,
                                                            width_ * 4, SDL_PIXELFORMAT_RGBA32);
  bool saved = surface && IMG_SavePNG(surface, path.c_str()) == 0;
  SDL_FreeSurface(surface);
  return saved;
}
