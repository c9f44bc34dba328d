#include "engine/effects/SpriteOutliner.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Outline.h"
#include "engine/object/World.h"

COMPONENT(SpriteOutliner);

void SpriteOutliner::SetSize(float newSize) {
  size = newSize;
  World::changed = true;
}

int64_t SpriteOutliner::SortingOrder(int64_t inherited) const {
  auto* renderer = GetComponent<SpriteRenderer>();
  return renderer ? renderer->SortingOrder(inherited) : inherited;
}

// How far the line's picture stands out beyond the sprite's, in pixels.
static int Margin(const Sprite& sprite, float size) {
  return static_cast<int>(std::ceil(size * sprite.source.w / sprite.size.x)) + 1;
}

void SpriteOutliner::Make(const Sprite& sprite, float size) {
  int margin = Margin(sprite, size), width = static_cast<int>(sprite.source.w),
      height = static_cast<int>(sprite.source.h);
  Shape shape{width + 2 * margin, height + 2 * margin, {}};
  shape.alpha.resize(static_cast<size_t>(shape.width) * static_cast<size_t>(shape.height));
  std::span<const uint32_t> pixels = sprite.texture->Pixels();
  Rect held = HeldPart(sprite);
  auto left = static_cast<int>(held.x), top = static_cast<int>(held.y),
       inX = margin + left - static_cast<int>(sprite.source.x),
       inY = margin + top - static_cast<int>(sprite.source.y);
  for (int y = 0; y < static_cast<int>(held.h); ++y)
    for (int x = 0; x < static_cast<int>(held.w); ++x)
      shape.alpha[static_cast<size_t>((y + inY) * shape.width + x + inX)] = static_cast<uint8_t>(
          pixels[static_cast<size_t>(top + y) * static_cast<size_t>(sprite.texture->width()) +
                 static_cast<size_t>(left + x)] >>
          24);
  Shape grown = shape.Grown(size * sprite.source.w / sprite.size.x);
  // Only what the sprite leaves free, so that it does not matter which of the two is drawn first.
  std::vector<uint32_t> line(grown.alpha.size());
  for (size_t i = 0; i < line.size(); ++i)
    line[i] = static_cast<uint32_t>(grown.alpha[i] * (255 - shape.alpha[i]) / 255) * 0x01010101u;
  line_ = std::make_shared<const Texture>(shape.width, shape.height, std::move(line));
}

void SpriteOutliner::Draw(Painter& painter) {
  auto* renderer = GetComponent<SpriteRenderer>();
  SpritePtr sprite = renderer ? renderer->GetSprite() : nullptr;
  float width = std::min(size, 100.f);  // a screen from outside may ask for any
  if (!sprite || !(width > 0) || sprite->size.x <= 0) return;
  if (sprite != previousSprite_ || width != previousSize_) {
    Make(*sprite, width);
    previousSprite_ = sprite;
    previousSize_ = width;
  }
  Rect bounds = renderer->Bounds();
  float margin = static_cast<float>(Margin(*sprite, width)) * bounds.w / sprite->source.w;
  Rect around{bounds.x - margin, bounds.y - margin, bounds.w + 2 * margin, bounds.h + 2 * margin};
  painter.DrawTexture(line_, {0, 0, static_cast<float>(line_->width()), static_cast<float>(line_->height())},
                      renderer->Mirrored(around), color.WithAlpha(color.a * renderer->color.a));
}
