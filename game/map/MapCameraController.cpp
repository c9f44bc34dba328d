/*
 * Keeps an orthographic camera inside the map picture while drags move it and pinches zoom it. A
 * new size and a new place both end in MoveTo, which holds the view within bounds_. The size asked
 * for is kept apart from the one in use, so that a resized window can try it again.
 */
#include "game/map/MapCameraController.h"

#include <algorithm>

#include "engine/canvas/Screen.h"
#include "game/core/EventManager.h"

COMPONENT(MapCameraController);

void MapCameraController::OnCreate() {
  SingletonOnce::OnCreate();
  Screen::onResize.Add({this, [this] { UpdateScreenSize(wanted_); }});
}

void MapCameraController::SetBound(float top, float bottom, float right, float left) {
  bounds_ = {left, bottom, right - left, top - bottom};
}

void MapCameraController::UpdateScreenSize(float newSize) {
  if (!mapCamera || newSize <= 0) return;
  wanted_ = newSize;
  EventManager::Fire(CameraMapChangeSizeEvent{newSize});
  // Half the picture's height and, divided by the aspect, half its width both limit the size. With
  // 22 by 22 and an aspect of 2 that is min(11, 5.5) = 5.5: a wish for 8 shows 5.5, while wanted_
  // stays 8.
  float largest = std::min(bounds_.h / 2, bounds_.w / 2 / Screen::Aspect());
  mapCamera->orthographicSize = std::min(newSize, largest);
  MoveTo(mapCamera->node().WorldPosition());
}

void MapCameraController::MoveTo(Vec2 place) {
  float halfHeight = mapCamera->orthographicSize, halfWidth = halfHeight * Screen::Aspect();
  auto within = [](float value, float from, float size, float half) {
    // A view as large as the picture is centred, as std::clamp must not get a lower limit above
    // the upper. Otherwise a half of 5 on -11 to 11 allows -6 to 6.
    return half * 2 >= size ? from + size / 2 : std::clamp(value, from + half, from + size - half);
  };
  mapCamera->node().SetWorldPosition({within(place.x, bounds_.x, bounds_.w, halfWidth),
                                      within(place.y, bounds_.y, bounds_.h, halfHeight), 0});
  World::changed = true;
}

void MapCameraController::OnDrag(const PointerEvent& event) {
  if (!mapCamera) return;
  float unitsPerPixel = 2 * mapCamera->orthographicSize / static_cast<float>(Screen::height);
  Vec3 place = mapCamera->node().WorldPosition();
  MoveTo({place.x - (event.position.x - finger_.x) * unitsPerPixel,
          place.y - (event.position.y - finger_.y) * unitsPerPixel});
  finger_ = event.position;
}

bool MapCameraController::OnPinch(float factor) {
  if (!mapCamera || factor <= 0) return false;
  UpdateScreenSize(std::max(mapCamera->orthographicSize / factor, kNearest));
  return true;
}
