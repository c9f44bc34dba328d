/*
 * Hides root on enabling and bounces it in after timeDelay.
 */
#include "game/ui/rewards/ItemRewardAnim.h"

#include "game/ui/widgets/Bounce.h"

COMPONENT(ItemRewardAnim);

void ItemRewardAnim::OnEnable() {
  root->SetActive(false);
  show_ = Tween::Delay(this, timeDelay, [this] {
            root->SetActive(true);
            // Takes the place of the finished delay, so OnDisable can stop the bounce too.
            show_ = Bounce(root.Get(), {{1.05f, 0.2f}, {0.98f, 0.15f}, {1, 0.1f}});
          }).UseRealTime();
}
