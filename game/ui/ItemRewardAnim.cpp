/*
 * Hides root on enabling, waits timeDelay in real time, then shows it with a small bounce that
 * ends at scale 1.
 */
#include "game/ui/ItemRewardAnim.h"

COMPONENT(ItemRewardAnim);

void ItemRewardAnim::OnEnable() {
  root->SetActive(false);
  // show_ holds the delay first and the bounce after it.
  show_ = Tween::Delay(this, timeDelay,
                       {this,
                        [this] {
                          root->SetActive(true);
                          show_ = Sequence(this)
                                      .Append(Tween::Scale(root.Get(), 1.05f, 0.2f))
                                      .Append(Tween::Scale(root.Get(), 0.98f, 0.15f))
                                      .Append(Tween::Scale(root.Get(), 1, 0.1f));
                        }})
              .UseRealTime();
}
