#pragma once

#include <string>

#include "engine/canvas/Button.h"
#include "engine/canvas/ScrollRect.h"
#include "game/core/events/ServerEvents.h"

// A column of the map's buttons, which hangs in an upper corner of its node. When they do not fit one below
// another they stand in pairs. What is still left over can be scrolled to: arrows beside the column say where
// it is, and whether it has news.
class AutoCheckScrollBtn : public Component, public Arranger {
 public:
  Ref<Node> block;  // as large as the buttons in sight
  Ref<ScrollRect> scrollBtn;
  Ref<Button> btnUp, btnDown;
  Ref<Node> dotUp, dotDown;
  int mostRows = 5;
  bool isAtRight = false;  // the first of a pair stands at the screen's edge

  void OnStart() override;
  void Arrange() override;
  void ResetScrollToTop() { ScrollTo(1, 0.1f); }
  void ResetScrollToBottom() { ScrollTo(0, 0.1f); }
  // As far down as the button stands among the others; the padding is a part of the whole way.
  void ScrollToBtn(const std::string& btnName, float padding = 0);
  // At once, and no further than it takes to see the button.
  void ScrollToButtonMap(const Node& button);
  // The button itself, or the arrow that leads to it.
  Node& InSightFor(Node& button);

  FIELDS(AutoCheckScrollBtn, block, scrollBtn, btnUp, btnDown, dotUp, dotDown, mostRows, isAtRight)

 private:
  void OnMapChange(OnMapChangeEvent) { ResetScrollToTop(); }
  void OnClickUp() { ScrollTo(PlaceAfter(-Step()), 0.15f); }
  void OnClickDown() { ScrollTo(PlaceAfter(Step()), 0.15f); }
  void PlaceButtons();
  void ShowArrows();
  int RowsAbove() const;
  int RowsOutOfSight(const Node& button) const;
  int Step() const;
  float PlaceAfter(int rows) const;
  void ScrollTo(float place, float seconds);

  int rowsInSight_ = 0, rowsHidden_ = 0;
};
