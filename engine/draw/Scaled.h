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
  struct Span {
    int from, to;
  };
  int width, height;  // of the whole
  Span across, down;  // what is kept of it: all around is transparent
  Rect source, held;  // in the texture; see DrawQuad
  std::unique_ptr<uint32_t[]> pixels;
  std::vector<Row> rows;
  int made = 0;  // so many rows are there, or about to be; it is not drawn before all are

  int KeptWidth() const { return across.to - across.from; }
  int KeptHeight() const { return down.to - down.from; }
  Span Seen(int fromRow, int toRow) const;  // outside of it these rows are transparent

  // Made when the same part is asked for at exactly the same size in two pictures running, so that a sprite
  // that grows or shrinks leaves nothing behind; or when it comes back to a size again and again. Its rows
  // have yet to be filled by MakeRows. Another picture would bring it when it comes later.
  static std::shared_ptr<Scaled> Find(const Texture& texture, Rect source, Rect held, int width, int height,
                                      Vec2 exact, int picture, bool& comesLater);
  // The pixels in which a part of a texture begins, and before which it ends.
  static int FirstPixel(float start);
  static int EndPixel(float end);
  // Several cores may make different rows at once.
  void MakeRows(const Texture& texture, int top, int bottom);
};
