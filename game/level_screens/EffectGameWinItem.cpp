/*
 * Makes an item pop up after a delay: it waits at scale 0, appears at 0.6 and swings over 1.1 and
 * 0.92 to 1.
 */
#include "game/level_screens/EffectGameWinItem.h"

COMPONENT(EffectGameWinItem);

void EffectGameWinItem::StartAnim(float timeDelayShow) {
  // Whatever still runs from an earlier start, be it delay or swing, would scale the same node.
  sequence.Kill();
  node().SetScale(0.f);
  sequence = Tween::Delay(this, timeDelayShow,
                          {this,
                           [this] {
                             node().SetScale(0.6f);
                             // Takes the place of the delay that has just ended, so that the next
                             // Kill reaches the swing.
                             sequence = Sequence(this)
                                            .Append(Tween::Scale(&node(), 1.1f, 0.16f))
                                            .Append(Tween::Scale(&node(), 0.92f, 0.16f))
                                            .Append(Tween::Scale(&node(), 1, 0.16f))
                                            .AsTween()
                                            .UseRealTime();
                           }})
                 .UseRealTime();
}
