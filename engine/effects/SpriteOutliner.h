#pragma once

#include "engine/canvas/SpriteRenderer.h"

// A line around the opaque shape of the sprite on its node, to make a thing in the world stand out.
class SpriteOutliner : public Graphic {
 public:
  float size = 6;  // of the line, in the sprite's units

  SpriteOutliner() { raycast = false; }
  void SetSize(float newSize);

  void Draw(Painter& painter) override;
  bool Covers(Vec2) const override { return false; }
  int64_t SortingOrder(int64_t inherited) const override;

  FIELDS(SpriteOutliner, size)

 private:
  void Make(const Sprite& sprite, float size);

  // Kept until the sprite or the size is another one.
  TexturePtr line_;
  SpritePtr previousSprite_;
  float previousSize_ = 0;
};
