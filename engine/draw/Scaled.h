#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/draw/Texture.h"
#include "engine/object/Vec.h"

// A part of a texture at the very size at which it is drawn, and what of each row needs no blending.
struct Scaled {
  struct Row {
    int from, opaqueFrom, opaqueTo, to;  // transparent before `from` and after `to`
  };
  int width, height;
  std::vector<uint32_t> pixels;
  std::vector<Row> rows;

  // Made when the same part is asked for at the same size a second time; none before that, so that a sprite that grows
  // or shrinks leaves nothing behind.
  static std::shared_ptr<const Scaled> Find(const Texture& texture, Rect source, int width, int height);
};
