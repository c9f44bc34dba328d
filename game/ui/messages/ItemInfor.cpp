/*
 * Pops a row in with a small bounce after a delay, in real time.
 */
#include "game/ui/messages/ItemInfor.h"

#include "engine/object/ComponentType.h"

namespace EventHT {

COMPONENT(ItemInfor);

void ItemInfor::Hide() {
  t_.Kill();
  node().SetActive(false);
  node().SetScale({1, 1, 1});
}

void ItemInfor::ShowAnim(float timeDelay) {
  // Does not hide the row itself, so Hide must come first if it should be invisible during the
  // wait.
  t_.Kill();
  Action<> appear(this, [this] {
    node().SetActive(true);
    node().SetScale({0.5f, 0.5f, 1});
  });
  t_ = Sequence(this)
           .Wait(timeDelay)
           .Call(appear)
           .Append(Tween::Scale(&node(), 1.1f, 0.2f))
           .Append(Tween::Scale(&node(), 0.95f, 0.2f))
           .Append(Tween::Scale(&node(), 1, 0.2f))
           .AsTween()
           .UseRealTime();
}

}  // namespace EventHT
