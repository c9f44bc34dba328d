/*
 * Hides a bubble by hand or after a delay in real time, and reports either through one callback.
 */
#include "game/ui/messages/Bubble.h"

void Bubble::SetAutoHide(float time, Action<> onHideCallBack) {
  onAutoHideCallBack = std::move(onHideCallBack);
  tween.Kill();
  tween = Tween::Delay(this, time, {this, &Bubble::Hide}).UseRealTime();
}

void Bubble::Hide() {
  tween.Kill();
  node().SetActive(false);
  // Comes last, so the callback finds the bubble already switched off.
  onAutoHideCallBack();
}

void Bubble::PlaceAt(Vec3 world) {
  node().SetWorldPosition(world);
  Vec3 place = node().LocalPosition();
  node().SetLocalPosition({place.x, place.y, 0});
}
