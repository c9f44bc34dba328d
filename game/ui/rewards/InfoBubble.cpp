#include "game/ui/rewards/InfoBubble.h"

#include <algorithm>

#include "engine/canvas/Layout.h"

void InfoBubble::SetAutoHide(float time, Action<> onHideCallBack) {
  onAutoHideCallBack = std::move(onHideCallBack);
  tween.Kill();
  tween = Tween::Delay(this, time, {this, &InfoBubble::Hide}).UseRealTime();
}

void InfoBubble::Hide() {
  tween.Kill();
  node().SetActive(false);
  onAutoHideCallBack();
}

void InfoBubble::PlaceAt(Vec3 world) {
  node().SetWorldPosition(world);
  Vec3 place = node().LocalPosition();
  node().SetLocalPosition({place.x, place.y, 0});
}

void InfoBubble::RememberTail() {
  if (hasGetArrowRectTransform || !Tail()) return;
  hasGetArrowRectTransform = true;
  originalArrowRectTransform = Tail()->LocalPosition();
}

void InfoBubble::ChangeArrowPosition(float xPos) {
  if (!Tail()) return;
  RememberTail();
  Tail()->SetLocalPosition({originalArrowRectTransform.x + xPos, originalArrowRectTransform.y, 0});
}

void InfoBubble::FitBackground() {
  if (!rewardRect || !Background()) return;
  Layout::Rebuild(*rewardRect);
  Background()->SetSize({std::max(minWidth, rewardRect->Size().x + paddingBgWidth), minHeight});
}
