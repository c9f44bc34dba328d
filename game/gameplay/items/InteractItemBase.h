#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/canvas/Input.h"
#include "engine/object/Listeners.h"
#include "game/gameplay/items/Kitchen.h"

enum class ClickType { Click, DoubleClick };
inline constexpr const char* kClickTypeNames[] = {"click", "double"};
constexpr auto& EnumNames(ClickType) { return kClickTypeNames; }

// Where an item is pressed. Several items may share one; they act in the order in which they bound themselves
// to it.
class TouchArea : public Graphic, public PointerHandler {
 public:
  float timeCheckDoubleClick = 0.25f;
  int order = 500;  // above what stands in the kitchen
  Listeners<> actionMouseDown, actionDoubleClick;

  void OnPointerDown(const PointerEvent&) override;
  void OnDisable() override { countClick_ = 0; }
  void OnMouseDownTut();  // as a lesson presses it, whatever else is held up
  void Draw(Painter&) override {}
  int64_t SortingOrder(int64_t inherited) const override { return inherited + order; }

  FIELDS(TouchArea, timeCheckDoubleClick, order)

 private:
  bool Touch();  // true for the second press of a double one
  int countClick_ = 0;
  Tween tResetDoubleClick_;
};

// Everything in a kitchen that answers a press.
class InteractItemBase : public LevelComponent {
 public:
  OptionalRef<TouchArea> touchArea;  // its own node's, or that of one above, if not given
  ClickType clickType = ClickType::Click;
  std::vector<Ref<Node>> pulse;  // what swells when it is touched; itself, if not given

  void OnCreate() override;
  virtual void OnTouchButton() { ZoomFx(); }
  virtual void OnDoubleClickButton() {}
  void ZoomFx();

  FIELDS(InteractItemBase, touchArea, clickType, pulse)

 protected:
  // By which name others answer this item: its own, or its parent's with its place among the siblings.
  std::string NameInRequests(bool checkMultiChild) const;

 private:
  std::vector<Vec3> restScales_;
  std::vector<Tween> sequences_;
};
