/*
 * Works out the scroll position that brings a point to the middle of the view, then sets it at
 * once or eases towards it. The versions for items turn a point of the item into content units and
 * pass it to the version for points. The routines fix their target when they are called, so
 * content that moves later does not change it.
 */
#include "game/core/layout/ScrollViewFocusFunctions.h"

#include <algorithm>

#include "engine/canvas/ScrollRect.h"
#include "engine/time/Time.h"

Vec2 ScrollViewFocusFunctions::CalculateFocusedScrollPosition(const ScrollRect& view, Vec2 focusPoint) {
  Vec2 position = view.Position(), scale = view.content->Scale();
  // Content size and point are scaled so that they can be compared with the size of the view.
  Vec2 content = view.content->Size() * scale, shown = view.ViewSize(), point = focusPoint * scale;
  auto focus = [](float at, float all, float seen) {
    // With content of 1000 and a view of 400, a point at 500 gives (500 - 200) / 600 = 0.5; one at
    // 100 would come out negative and is held at 0.
    return std::clamp((at - seen / 2) / (all - seen), 0.f, 1.f);
  };
  // A direction that cannot scroll, or whose content fits, keeps its position; this also keeps the
  // divisor above zero.
  if (view.horizontal && shown.x < content.x) position.x = focus(point.x, content.x, shown.x);
  if (view.vertical && shown.y < content.y) position.y = focus(point.y, content.y, shown.y);
  return position;
}

// A point of an item, given in its own units, as seen from the content's lower left corner.
static Vec2 PointIn(const ScrollRect& view, const Node& item, Vec2 point) {
  // Going through world space allows for items nested at any depth; size times pivot then moves
  // the origin from the content's pivot to its corner.
  const Node& content = *view.content;
  return content.WorldMatrix().Inverse() * (item.WorldMatrix() * point) + content.Size() * content.pivot();
}

Vec2 ScrollViewFocusFunctions::CalculateFocusedScrollPosition(const ScrollRect& view, const Node& item) {
  return CalculateFocusedScrollPosition(view, PointIn(view, item, item.LocalRect().Center()));
}

Vec2 ScrollViewFocusFunctions::CalculateFocusedScrollPositionV2(const ScrollRect& view, const Node& item) {
  Rect rect = item.LocalRect();
  return CalculateFocusedScrollPosition(view, PointIn(view, item, {rect.x, rect.y + rect.h}));
}

void ScrollViewFocusFunctions::FocusAtPoint(ScrollRect& view, Vec2 focusPoint) {
  view.SetPosition(CalculateFocusedScrollPosition(view, focusPoint));
}

void ScrollViewFocusFunctions::FocusOnItem(ScrollRect& view, const Node& item) {
  view.SetPosition(CalculateFocusedScrollPosition(view, item));
}

Routine ScrollViewFocusFunctions::LerpToScrollPositionRoutine(Ref<ScrollRect> view, Vec2 target,
                                                              float speed) {
  Vec2 start = view->Position();
  view->SetPosition(start);
  co_await NextFrame();
  // The speed must be above zero, or t never reaches 1 and the routine does not end.
  for (float t = speed * Time::RealDelta(); t < 1; t += speed * Time::RealDelta()) {
    // Slows down towards the end: at t = 0.5 three quarters of the way are done.
    view->SetPosition(start + (target - start) * (1 - (1 - t) * (1 - t)));
    co_await NextFrame();
  }
  // The loop stops short of t = 1, so the exact target is set here.
  view->SetPosition(target);
}

Routine ScrollViewFocusFunctions::FocusAtPointRoutine(ScrollRect& view, Vec2 focusPoint, float speed) {
  return LerpToScrollPositionRoutine(&view, CalculateFocusedScrollPosition(view, focusPoint), speed);
}

Routine ScrollViewFocusFunctions::FocusOnItemRoutine(ScrollRect& view, const Node& item, float speed) {
  return LerpToScrollPositionRoutine(&view, CalculateFocusedScrollPosition(view, item), speed);
}

Routine ScrollViewFocusFunctions::FocusOnItemRoutineV2(ScrollRect& view, const Node& item, float speed) {
  return LerpToScrollPositionRoutine(&view, CalculateFocusedScrollPositionV2(view, item), speed);
}

// Gives a local position for the content, not one from 0 to 1, and leaves the moving to the
// caller. With the viewport at 0, a target at y = -300 gives 300.
Vec2 ScrollViewFocusFunctions::SnapTo(ScrollRect& view, const Node& target) {
  // The positions read below depend on the layout, so it is brought up to date first.
  Layout::Rebuild(view.node());
  float viewport = view.viewport ? view.viewport->LocalPosition().y : 0;
  return {view.content->LocalPosition().x, -(viewport + target.LocalPosition().y)};
}
