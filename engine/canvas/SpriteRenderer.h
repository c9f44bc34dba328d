#pragma once

#include <string>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Graphic.h"

// A sprite that stands in the world at its own size, 100 of its units to one of the world, around its pivot.
class SpriteRenderer : public Graphic {
 public:
  std::string sprite;  // by name; see Sprites
  SortingLayer layer = SortingLayer::Default;
  int order = 0;
  bool flipX = false, flipY = false;

  SpriteRenderer() { raycast = false; }

  void SetSprite(SpritePtr sprite);
  void SetSprite(const std::string& name);
  SpritePtr GetSprite() const;
  void SetSorting(SortingLayer newLayer, int newOrder);
  void SetOrder(int newOrder) { SetSorting(layer, newOrder); }
  void SetFlip(bool x, bool y = false);
  Rect Bounds() const;             // in the node's units
  Rect Mirrored(Rect rect) const;  // sides swapped as the flips ask

  void Draw(Painter& painter) override;
  Vec2 PreferredSize() const override;
  bool Covers(Vec2 point) const override { return Bounds().Contains(point); }
  int64_t SortingOrder(int64_t inherited) const override;

  FIELDS(SpriteRenderer, sprite, layer, order, flipX, flipY)

 private:
  mutable SpritePtr found_;
  mutable std::string foundName_;
};
