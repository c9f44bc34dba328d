/*
 * Waits unseen at dropPos, then slides to endPos; drop_ holds the delay, then the move, so
 * OnDisable stops either.
 */
#include "game/level_screens/start/UpgradeDropDown.h"

COMPONENT(UpgradeDropDown);

void UpgradeDropDown::OnEnable() {
  node().SetScale(0.f);
  node().SetLocalPosition({node().LocalPosition().x, dropPos, 0});
  drop_ = Tween::Delay(this, timeDelay, [this] {
            node().SetScale(1.f);
            drop_ = Tween::LocalMoveY(&node(), endPos, 0.5f).SetEase(Ease::OutBack).UseRealTime();
          }).UseRealTime();
}
