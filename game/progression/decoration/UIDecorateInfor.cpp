/*
 * Shows the bubbles one after another and turns on the closing tap after the last step.
 */
#include "game/progression/decoration/UIDecorateInfor.h"

namespace Decorate {

COMPONENT(UIDecorateInfor);

void UIDecorateInfor::OnEnable() {
  btnOutSide->SetEnabled(false);
  // Four bubbles at 0.25 start at 0, 0.25, 0.5 and 0.75, and the tap works from 1 second on.
  float delay = 0;
  for (const auto& bubble : listEventInfor) {
    bubble->Hide();
    bubble->ShowAnim(delay);
    delay += timeDelayShowItemInfor;
  }
  Tween::Delay(this, delay, [this] { btnOutSide->SetEnabled(true); }).UseRealTime();
}

}  // namespace Decorate
