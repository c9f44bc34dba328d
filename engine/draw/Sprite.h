#pragma once

#include <memory>
#include <string>

#include "engine/draw/Texture.h"
#include "engine/object/Vec.h"

// Widths of the parts at a sprite's edges that keep their size when it is stretched.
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
  Border border;  // in canvas units
};

using SpritePtr = std::shared_ptr<const Sprite>;
