/*
 * Draws a named sprite in world units around its pivot. Drawing, size and hit area all ask
 * GetSprite, which looks the name up only when it differs from the last one found; setters mark
 * the world as changed.
 */
#include "engine/canvas/SpriteRenderer.h"

#include "engine/canvas/Stage.h"
#include "engine/draw/Atlas.h"
#include "engine/object/World.h"

COMPONENT(SpriteRenderer);

void SpriteRenderer::SetSprite(SpritePtr given) {
  // Both names are set together, so GetSprite returns the given sprite without a search.
  sprite = foundName_ = given ? given->name : "";
  found_ = std::move(given);
  World::changed = true;
}

void SpriteRenderer::SetSprite(const std::string& name) {
  if (name == sprite) return;
  sprite = name;
  World::changed = true;
}

SpritePtr SpriteRenderer::GetSprite() const {
  if (foundName_ != sprite) {
    foundName_ = sprite;
    found_ = Sprites::Find(sprite);
  }
  return found_;
}

void SpriteRenderer::SetSorting(SortingLayer newLayer, int newOrder) {
  layer = newLayer;
  order = newOrder;
  World::changed = true;
}

void SpriteRenderer::SetFlip(bool x, bool y) {
  flipX = x;
  flipY = y;
  World::changed = true;
}

Vec2 SpriteRenderer::PreferredSize() const {
  SpritePtr shown = GetSprite();
  return shown ? shown->size * 0.01f : Vec2();
}

Rect SpriteRenderer::Bounds() const {
  SpritePtr shown = GetSprite();
  if (!shown) return {};
  Vec2 size = PreferredSize(), pivot = shown->pivot;
  // Mirrored about the node's place: a pivot at 0.2 of the width counts as 0.8.
  if (flipX) pivot.x = 1 - pivot.x;
  if (flipY) pivot.y = 1 - pivot.y;
  return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

int64_t SpriteRenderer::SortingOrder(int64_t) const { return Stage::OrderOf(layer, order); }

Rect SpriteRenderer::Mirrored(Rect rect) const {
  // Starts at the far side with a negative width, so the same area is covered with its sides
  // swapped.
  if (flipX) rect = {rect.x + rect.w, rect.y, -rect.w, rect.h};
  if (flipY) rect = {rect.x, rect.y + rect.h, rect.w, -rect.h};
  return rect;
}

void SpriteRenderer::Draw(Painter& painter) {
  SpritePtr shown = GetSprite();
  if (shown) painter.DrawPart(*shown, {0, 0, 1, 1}, Mirrored(Bounds()), color);
}
