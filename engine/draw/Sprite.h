#pragma once

#include <memory>
#include <string>

#include "engine/draw/Texture.h"
#include "engine/object/Vec.h"

// Widths at a sprite's edges.
struct Border {
  float left = 0, bottom = 0, right = 0, top = 0;
  bool IsEmpty() const { return left == 0 && bottom == 0 && right == 0 && top == 0; }
};

// One drawing of an atlas.
struct Sprite {
  std::string name;
  TexturePtr texture;
  Rect source;  // in the texture's pixels, y down
  Vec2 size;    // in canvas units
  Vec2 pivot{0.5f, 0.5f};
  Border border;   // what keeps its size when it is stretched, in canvas units
  Border trimmed;  // transparent pixels of `source` that the texture leaves out: others may lie there
};

// What of a sprite the texture really holds.
inline Rect HeldPart(const Sprite& sprite) {
  const Border& t = sprite.trimmed;
  const Rect& s = sprite.source;
  return {s.x + t.left, s.y + t.top, s.w - t.left - t.right, s.h - t.top - t.bottom};
}

using SpritePtr = std::shared_ptr<const Sprite>;
