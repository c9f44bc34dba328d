#pragma once

#include "engine/object/Node.h"

enum class Align { Start, Center, End };
inline constexpr const char* kAlignNames[] = {"start", "center", "end"};
constexpr auto& EnumNames(Align) { return kAlignNames; }

// A component that puts things in place before anything is drawn or tapped.
class Arranger {
 public:
  virtual ~Arranger() = default;
  virtual void Arrange() = 0;
};

// Places the active children of its node. Runs before anything is drawn or tapped, or at once when asked.
class Layout : public Component, public Arranger {
 public:
  float padLeft = 0, padRight = 0, padTop = 0, padBottom = 0;
  Align align = Align::Center;
  bool fit = false;  // the node takes the size that its children need

  // Arranges every active layout, the innermost first, if anything has changed.
  static void Update();
  // Arranges a node and all below it now, so that sizes can be read in the same call.
  static void Rebuild(Node& node);

  FIELDS(Layout, padLeft, padRight, padTop, padBottom, align, fit)

 protected:
  std::vector<Node*> Items() const;
};

// A child with this keeps out of its parent's layout.
class LayoutIgnore : public Component {};

// Side by side, from left to right.
class HorizontalLayout : public Layout {
 public:
  float spacing = 0;
  void Arrange() override;
  FIELDS(HorizontalLayout, spacing)
};

// One below another, from the top.
class VerticalLayout : public Layout {
 public:
  float spacing = 0;
  void Arrange() override;
  FIELDS(VerticalLayout, spacing)
};

// In cells of one size; the count of columns, or of rows, is fixed.
class GridLayout : public Layout {
 public:
  Vec2 cell{100, 100}, spacing;
  int columns = 0;  // 0: as many as fit
  int rows = 0;     // above 0: this many rows, filled column by column
  void Arrange() override;
  FIELDS(GridLayout, cell, spacing, columns, rows)
};

// The node takes its graphic's preferred size in the chosen directions.
class FitContent : public Layout {
 public:
  bool horizontal = true, vertical = true;
  void Arrange() override;
  FIELDS(FitContent, horizontal, vertical)
};
