#pragma once

#include <vector>

#include "engine/object/Node.h"

// Bottom to top; within a layer the order decides, then the place in the tree.
enum class SortingLayer { Default, UILayer, UITop, Tutorial };
inline constexpr const char* kSortingLayerNames[] = {"default", "ui", "top", "tutorial"};
constexpr auto& EnumNames(SortingLayer) { return kSortingLayerNames; }

// Sorts what lies below its node. The topmost one of a screen also fits itself to the window: 1920 x 1080
// units in landscape, more along the longer side of other shapes, and never too low for a popup.
class Canvas : public Component {
 public:
  bool screen = false;           // fills the screen, whatever the world's camera shows
  bool overrideSorting = false;  // has a layer and order of its own, not its parent canvas's
  SortingLayer layer = SortingLayer::Default;
  int order = 0;

  void SetSorting(SortingLayer newLayer, int newOrder);
  void OnCreate() override;
  // The window may have changed while this was hidden or being made.
  void OnEnable() override { FitScreen(); }
  // Takes on the window's shape; called when that may have changed.
  void FitScreen();

  FIELDS(Canvas, screen, overrideSorting, layer, order)
};

// Shows only what lies inside its node's rectangle.
class RectMask : public Component {};

// Looks at the world: half its height in units at its node's place. Of several, the one that was there first
// counts.
class Camera : public Component {
 public:
  float orthographicSize = 5.4f;

  static Camera* Current() { return active.empty() ? nullptr : active.front(); }
  void OnEnable() override { active.push_back(this); }
  void OnDisable() override { std::erase(active, this); }

  FIELDS(Camera, orthographicSize)

 private:
  static inline std::vector<Camera*> active;
};
