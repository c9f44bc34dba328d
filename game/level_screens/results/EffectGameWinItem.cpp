/*
 * Waits at scale zero, then jumps to 0.6 and bounces to rest at 1. sequence_ holds first the
 * delay, then the bounce, so a restart stops either.
 */
#include "game/level_screens/results/EffectGameWinItem.h"

#include "game/ui/widgets/Bounce.h"

COMPONENT(EffectGameWinItem);

void EffectGameWinItem::StartAnim(float timeDelayShow) {
  sequence_.Kill();
  node().SetScale(0.f);
  sequence_ = Tween::Delay(this, timeDelayShow, [this] {
                node().SetScale(0.6f);
                sequence_ = Bounce(&node(), {{1.1f, 0.16f}, {0.92f, 0.16f}, {1, 0.16f}}).UseRealTime();
              }).UseRealTime();
}
