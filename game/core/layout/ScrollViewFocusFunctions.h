#pragma once

#include "engine/object/Routine.h"
#include "engine/object/Vec.h"

class Node;
class ScrollRect;

// Brings something inside a scrolled area into view. Positions go from 0 to 1 in each direction.
class ScrollViewFocusFunctions {
 public:
  // The position that shows a point of the content, counted from its lower left corner, in the middle.
  static Vec2 CalculateFocusedScrollPosition(const ScrollRect& view, Vec2 focusPoint);
  static Vec2 CalculateFocusedScrollPosition(const ScrollRect& view,
                                             const Node& item);  // by the item's middle
  static Vec2 CalculateFocusedScrollPositionV2(const ScrollRect& view,
                                               const Node& item);  // by its upper left corner

  static void FocusAtPoint(ScrollRect& view, Vec2 focusPoint);
  static void FocusOnItem(ScrollRect& view, const Node& item);

  // The same as a movement of 1 / speed seconds of real time, run by the caller's component.
  static Routine LerpToScrollPositionRoutine(Ref<ScrollRect> view, Vec2 target, float speed);
  static Routine FocusAtPointRoutine(ScrollRect& view, Vec2 focusPoint, float speed);
  static Routine FocusOnItemRoutine(ScrollRect& view, const Node& item, float speed);
  static Routine FocusOnItemRoutineV2(ScrollRect& view, const Node& item, float speed);

  // The content's place that brings an item to the upper end of the view.
  static Vec2 SnapTo(ScrollRect& view, const Node& target);
};
