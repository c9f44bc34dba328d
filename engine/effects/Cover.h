#pragma once

#include <vector>

#include "engine/canvas/Graphic.h"

// A sheet over its node's rectangle with soft holes in it, for pointing at what lies below. Taps in a hole
// fall through unless `blockHoles` is set.
class Cover : public Graphic {
 public:
  struct Hole {
    Vec2 center;  // in the node's units
    Vec2 half;    // half its width and height; for a circle both are the radius
    bool round = true;
    float corner = 24;  // of a rectangle
    bool operator==(const Hole&) const = default;
  };

  float softness = 18;
  bool blockHoles = false;

  Cover() { color = {0, 0, 0, 0.75f}; }
  void SetHoles(std::vector<Hole> holes);
  const std::vector<Hole>& holes() const { return holes_; }
  int HoleAt(Vec2 point) const;  // -1: none

  void Draw(Painter& painter) override;
  bool Covers(Vec2 point) const override;

  FIELDS(Cover, softness, blockHoles)

 private:
  float Openness(Vec2 point) const;  // 0 covered, 1 open

  std::vector<Hole> holes_;
  TexturePtr mask_;
  std::vector<Hole> drawn_;
  Rect drawnRect_;
};
