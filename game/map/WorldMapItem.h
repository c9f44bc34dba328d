#pragma once

#include "engine/canvas/Graphic.h"
#include "engine/time/Tween.h"
#include "game/map/MapCameraController.h"

// The picture of a restaurant's street. Its markers say how far the camera may look; an overlay, if it has
// one, fades away as the camera comes near.
class WorldMapItem : public Component {
 public:
  float default_scale = 7;      // the camera's size at first
  float scaleStartAnim = 7.5f;  // from here on the overlay is seen
  Ref<Node> objTop, objBottom, objLeft, objRight;
  OptionalRef<Graphic> sprite;
  bool isShowMask = true, duringAnim = false;

  float GetTopBound() const { return objTop ? objTop->WorldPosition().y : 11; }
  float GetBottomBound() const { return objBottom ? objBottom->WorldPosition().y : -11; }
  float GetRightBound() const { return objRight ? objRight->WorldPosition().x : 11; }
  float GetLeftBound() const { return objLeft ? objLeft->WorldPosition().x : -11; }

  void OnCreate() override;
  void OnDestroy() override;

  FIELDS(WorldMapItem, default_scale, scaleStartAnim, objTop, objBottom, objLeft, objRight, sprite)

 private:
  void OnCameraChangeSize(CameraMapChangeSizeEvent event);
  void FadeMask(bool show);

  Tween tween_;
};
