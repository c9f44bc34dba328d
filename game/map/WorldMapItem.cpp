/*
 * Fades the overlay in or out as the camera's size crosses scaleStartAnim, one fade at a time.
 */
#include "game/map/WorldMapItem.h"

#include "game/core/EventManager.h"

COMPONENT(WorldMapItem);

void WorldMapItem::OnCreate() { EventManager::Subscribe(this, &WorldMapItem::OnCameraChangeSize); }

void WorldMapItem::OnDestroy() { tween_.Kill(); }

void WorldMapItem::OnCameraChangeSize(CameraMapChangeSizeEvent event) {
  // Sizes reported during a fade are dropped; the next report after it decides anew.
  if (!sprite || duringAnim) return;
  if (event.size > scaleStartAnim)
    FadeMask(true);
  else if (isShowMask)
    FadeMask(false);
}

void WorldMapItem::FadeMask(bool show) {
  duringAnim = true;
  // isShowMask changes only once the fade has ended.
  tween_ = Tween::Fade(sprite.Get(), show ? 1 : 0, 0.8f).OnComplete({this, [this, show] {
                                                                       isShowMask = show;
                                                                       duringAnim = false;
                                                                     }});
}
