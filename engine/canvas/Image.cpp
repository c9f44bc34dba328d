/*
 * Draws a sprite, or a plain rectangle where the name is empty, whole or in part, into the
 * rectangle of its node. The name decides what is shown, and the sprite last found is kept with
 * the name it was found for, so a search runs only when the two names differ. Real changes raise
 * World::changed, which Layout::Update asks for before it arranges.
 */
#include "engine/canvas/Image.h"

#include <algorithm>

#include "engine/draw/Atlas.h"
#include "engine/object/World.h"

COMPONENT(Image);

void Graphic::SetColor(Color newColor) {
  if (newColor == color) return;
  color = newColor;
  World::changed = true;
}

void Image::SetSprite(SpritePtr given) {
  // Setting both names alike makes GetSprite return the given pointer without a search.
  sprite = foundName_ = given ? given->name : "none";  // an absent sprite shows nothing, not a white box
  found_ = std::move(given);
  World::changed = true;
}

void Image::SetSprite(const std::string& name) {
  if (name == sprite) return;
  sprite = name;
  World::changed = true;
}

SpritePtr Image::GetSprite() const {
  // Both names start out empty, so an image without a sprite gets its null here and searches for
  // nothing.
  if (foundName_ != sprite) {
    foundName_ = sprite;
    found_ = Sprites::Find(sprite);
  }
  return found_;
}

void Image::SetFill(float amount) {
  amount = std::clamp(amount, 0.f, 1.f);
  if (amount == fill) return;
  fill = amount;
  World::changed = true;
}

Vec2 Image::PreferredSize() const {
  SpritePtr shown = GetSprite();
  return shown ? shown->size : node().Size();
}

void Image::Draw(Painter& painter) {
  Rect rect = node().LocalRect();
  SpritePtr shown = GetSprite();
  if (!shown) {
    if (!sprite.empty()) return;  // a missing drawing shows nothing rather than a white box
    if (fillMethod == FillMethod::Horizontal) rect.w *= fill;
    if (fillMethod == FillMethod::Vertical) rect.h *= fill;
    return painter.Fill(rect, color);
  }
  if (preserveAspect && shown->size.x > 0 && shown->size.y > 0) {
    // The smaller ratio wins: a sprite of 100x50 in 200x200 gets k = 2 and stands centered at
    // 200x100.
    float k = std::min(rect.w / shown->size.x, rect.h / shown->size.y);
    Vec2 center = rect.Center(), size = shown->size * k;
    rect = {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
  }
  // Runs back from the right edge: x 0, width 100 becomes x 100, width -100, and a horizontal fill
  // of 0.3 then covers 100 down to 70.
  if (flip) rect = {rect.x + rect.w, rect.y, -rect.w, rect.h};
  painter.SetAdditive(additive);
  switch (fillMethod) {
    case FillMethod::None:
      painter.DrawSliced(*shown, rect, color);
      break;
    case FillMethod::Horizontal:
      // A bar with round ends keeps them however little it is filled.
      if (!shown->border.IsEmpty()) {
        if (fill > 0) painter.DrawSliced(*shown, {rect.x, rect.y, rect.w * fill, rect.h}, color);
        break;
      }
      painter.DrawPart(*shown, {0, 0, fill, 1}, {rect.x, rect.y, rect.w * fill, rect.h}, color);
      break;
    case FillMethod::Vertical:
      painter.DrawPart(*shown, {0, 0, 1, fill}, {rect.x, rect.y, rect.w, rect.h * fill}, color);
      break;
    case FillMethod::Radial:
      painter.DrawRadial(*shown, fill, rect, color);
      break;
  }
}
