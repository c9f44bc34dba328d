#pragma once

#include "engine/draw/Painter.h"
#include "engine/object/Node.h"

// Something that is seen. Draws in its node's rectangle, in its node's units.
class Graphic : public Component {
 public:
  Color color;
  bool raycast = true;  // takes what is tapped on it, whether or not anything answers

  virtual void Draw(Painter& painter) = 0;
  // The size at which its content fits exactly; layouts ask for it.
  virtual Vec2 PreferredSize() const { return node().Size(); }
  // A finer shape than the rectangle; the point is in the node's units.
  virtual bool Covers(Vec2 point) const { return node().LocalRect().Contains(point); }

  // Drawn this much above its canvas's order; for sprites in the world.
  virtual int SortingOffset() const { return 0; }
  // Its place among all that is drawn, given that of its canvas; see Stage::OrderOf.
  virtual int64_t SortingOrder(int64_t inherited) const { return inherited + SortingOffset(); }

  void SetColor(Color newColor);
  void SetAlpha(float alpha) { SetColor(color.WithAlpha(alpha)); }

  FIELDS(Graphic, color, raycast)
};
