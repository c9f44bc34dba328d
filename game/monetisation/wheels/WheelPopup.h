#pragma once

#include "game/ui/popups/UIPopup.h"

// A screen around a wheel: the receptionist comes in from the left, the wheel from below. Until she is there
// nothing leads out of it.
class WheelPopup : public UIPopup {
 public:
  Ref<Node> mainChar, bg;
  OptionalRef<Button> btnInfo;

  void OnShowAnimation() override;
  void OnDestroy() override;
  // From so far away, a little past its place and back to it.
  static Tween SlideIn(Node& node, Vec2 away);

  FIELDS(WheelPopup, mainChar, bg, btnInfo)

 private:
  void ShowWaysOut(bool isShown);
  static void CoverShop(bool isCovered);
};
