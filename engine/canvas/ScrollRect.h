#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Input.h"
#include "engine/canvas/Layout.h"
#include "engine/object/Listeners.h"
#include "engine/time/Tween.h"

// Shows a part of something larger, which a finger moves. The larger thing is the node "content", a child of
// the node "viewport" if there is one, else of this node; whatever lies outside of the viewport is cut off.
//
//   <ScrollRect name="list" size="800 500">
//     <VerticalLayout name="content" fit="true"> ... </VerticalLayout>
//   </ScrollRect>
class ScrollRect : public Graphic, public PointerHandler, public Arranger {
 public:
  bool horizontal = false, vertical = true;
  bool inertia = true;    // goes on for a while after the finger has left
  bool elastic = true;    // gives a little at the ends, and comes back
  bool centered = false;  // content smaller than the view rests in its middle, not at its start
  OptionalRef<Node> viewport;
  Ref<Node> content;

  // 0..1 in each direction; 0 is the left and the bottom, 1 the right and the top.
  Vec2 Position() const;
  void SetPosition(Vec2 normalized);
  float VerticalPosition() const { return Position().y; }
  void SetVerticalPosition(float normalized) { SetPosition({Position().x, normalized}); }
  float HorizontalPosition() const { return Position().x; }
  void SetHorizontalPosition(float normalized) { SetPosition({normalized, Position().y}); }
  Tween MoveTo(Vec2 normalized, float seconds);  // on real time

  // The position that brings a node's middle to the middle of the view, as far as the content allows.
  Vec2 PositionOf(const Node& item) const;
  void ScrollTo(const Node& item) { SetPosition(PositionOf(item)); }
  Tween MoveTo(const Node& item, float seconds) { return MoveTo(PositionOf(item), seconds); }

  // A locked one ignores the finger; code may still move it.
  void SetLocked(bool locked);
  void StopMovement();

  Vec2 ViewSize() const { return View().Size(); }
  Vec2 ContentSize() const;

  Listeners<Vec2> onScroll;            // the position has changed, whoever moved it
  Listeners<> onBeginDrag, onEndDrag;  // the second also when the wheel has moved it

  void Draw(Painter&) override {}
  void Arrange() override;
  void OnCreate() override { Prepare(); }
  void OnDisable() override;
  bool WantsDrag() const override { return !locked_ && (horizontal || vertical); }
  bool Catches() const override;
  void OnPointerDown(const PointerEvent&) override;
  void OnPointerUp(const PointerEvent&) override;
  void OnBeginDrag(const PointerEvent&) override;
  void OnDrag(const PointerEvent&) override;
  void OnEndDrag(const PointerEvent&) override;
  bool OnWheel(float steps) override;

  FIELDS(ScrollRect, horizontal, vertical, inertia, elastic, centered, viewport, content)

 protected:
  // The offset is how far the view's upper left corner stands to the right of and below the content's.
  Vec2 Offset() const;
  void SetOffset(Vec2 offset);
  // Moves content and finger alike; for what has grown or shrunk out of sight.
  void ShiftOffset(Vec2 by);
  Vec2 MaxOffset() const;
  Tween GlideTo(Vec2 offset, float seconds);
  // Pins the content to the view's upper left corner, so that it grows away from there.
  virtual void Prepare();
  virtual void OnScrolled() {}                 // after each change of the offset, before the listeners
  virtual bool OnReleased() { return false; }  // true: takes over from the inertia
  Node& View() const { return viewport ? *viewport : node(); }
  Vec2 speed() const { return speed_; }

 private:
  Vec2 Finger(const PointerEvent& event) const;
  Vec2 Start() const;
  Vec2 Inside(Vec2 offset) const;
  Routine Move();

  Vec2 grabbedAt_, grabbedOffset_, speed_, goal_;
  Tween moving_;
  RoutineHandle inertia_;
  bool locked_ = false, dragging_ = false, prepared_ = false;
  bool held_ = false;  // by a finger that has stopped it
};
