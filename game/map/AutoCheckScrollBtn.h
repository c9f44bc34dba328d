#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/ScrollRect.h"
#include "game/core/events/ServerEvents.h"

// The map's column of buttons. It stands at the bottom of its node; buttons beyond the room that there is can
// be scrolled to, and arrows say where they are.
class AutoCheckScrollBtn : public Component, public Arranger {
 public:
  Ref<ScrollRect> scrollBtn;
  Ref<Button> btnUp, btnDown;

  void OnStart() override;
  void Arrange() override;
  void ResetScrollToTop() { ScrollTo(1, 0.1f); }
  void ResetScrollToBottom() { ScrollTo(0, 0.1f); }

  FIELDS(AutoCheckScrollBtn, scrollBtn, btnUp, btnDown)

 private:
  void OnMapChange(OnMapChangeEvent) { ResetScrollToTop(); }
  void OnClickUp() { ScrollTo(AtWholeButton(scrollBtn->VerticalPosition() + Step()), 0.15f); }
  void OnClickDown() { ScrollTo(AtWholeButton(scrollBtn->VerticalPosition() - Step()), 0.15f); }
  float Step() const;
  float AtWholeButton(float place) const;
  void ScrollTo(float place, float seconds);
};
