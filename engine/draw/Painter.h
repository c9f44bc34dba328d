#pragma once

#include <vector>

#include "engine/draw/Sprite.h"

// A rectangle of the screen in pixels, y down.
struct ScreenRect {
  int x0 = 0, y0 = 0, x1 = 0, y1 = 0;
  bool operator==(const ScreenRect&) const = default;
  bool IsEmpty() const { return x0 >= x1 || y0 >= y1; }
  ScreenRect Cut(const ScreenRect& other) const;
  bool Meets(const ScreenRect& other) const {
    return x0 < other.x1 && other.x0 < x1 && y0 < other.y1 && other.y0 < y1;
  }
  bool Holds(const ScreenRect& other) const {
    return x0 <= other.x0 && y0 <= other.y0 && x1 >= other.x1 && y1 >= other.y1;
  }
};

// One picture, or a plain colour, to be drawn as a parallelogram.
struct DrawQuad {
  TexturePtr texture;  // absent: plain colour
  Rect source;         // in the texture's pixels, y down
  Rect held;           // outside of it the picture is transparent, whatever the texture holds there
  Matrix place;        // takes (0,0)..(1,1), y down from the picture's upper left corner, to screen pixels
  Color color;
  ScreenRect clip;
  bool additive = false;
  float sweep = 1;  // below 1: only this much of a full turn, clockwise from the top

  // Where in (0,0)..(1,1) it may show anything.
  Rect Filled() const;
  ScreenRect Bounds() const;  // of that on the screen, before clipping
};

// What a frame draws, in order. Components draw in their node's own units; the painter knows where that lies.
class Painter {
 public:
  void Begin(int width, int height);

  void SetPlace(const Matrix& localToScreen, float alpha, const ScreenRect& clip);
  void Move(const Matrix& localToScreen) { place_ = localToScreen; }  // alpha and clip stay
  const Matrix& place() const { return place_; }
  float Zoom() const;  // screen pixels for one local unit

  void Fill(Rect rect, Color color);
  void Draw(const Sprite& sprite, Rect rect, Color color);                 // stretched whole
  void DrawSliced(const Sprite& sprite, Rect rect, Color color);           // its border keeps its size
  void DrawPart(const Sprite& sprite, Rect part, Rect rect, Color color);  // part: 0..1, y up
  // Clockwise from the top, like a clock's hand uncovering it.
  void DrawRadial(const Sprite& sprite, float amount, Rect rect, Color color);
  void DrawTexture(const TexturePtr& texture, Rect source, Rect rect, Color color);
  void SetAdditive(bool additive) { additive_ = additive; }

  const std::vector<DrawQuad>& quads() const { return quads_; }
  int width() const { return width_; }
  int height() const { return height_; }

 private:
  void Add(const TexturePtr& texture, Rect source, Rect held, Rect rect, Color color);

  std::vector<DrawQuad> quads_;
  Matrix place_;
  float alpha_ = 1;
  ScreenRect clip_;
  int width_ = 0, height_ = 0;
  bool additive_ = false;
};
