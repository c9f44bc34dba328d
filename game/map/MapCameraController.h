#pragma once

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Input.h"
#include "engine/object/Singleton.h"
#include "game/core/events/ServerEvents.h"

// The camera over the map. A finger on the map moves it and two fingers zoom, never beyond the picture's
// edges. Stands above all that may be dragged.
class MapCameraController : public SingletonOnce<MapCameraController>, public PointerHandler {
 public:
  static constexpr float kNearest = 5;  // the smallest size

  Ref<Camera> mapCamera;

  void OnCreate() override;
  void SetBound(float topLimit, float bottomLimit, float rightLimit, float leftLimit);
  // Shows less than asked where the picture is too small for it.
  void UpdateScreenSize(float newSize);

  bool WantsDrag() const override { return true; }
  void OnBeginDrag(const PointerEvent& event) override { finger_ = event.pressed; }
  void OnDrag(const PointerEvent& event) override;
  bool OnPinch(float factor) override;

  FIELDS(MapCameraController, mapCamera)

 protected:
  // As near to there as the picture's edges allow.
  void MoveTo(Vec2 place);

 private:
  Rect bounds_{-11, -11, 22, 22};
  Vec2 finger_;
  float wanted_ = 0;  // the size last asked for, whatever the window had room for
};
