#include "game/map/MapPasser.h"

#include <algorithm>
#include <utility>

#include "engine/canvas/Screen.h"
#include "engine/time/Calm.h"

COMPONENT(MapPasser);

void MapPasser::OnUpdate() {
  passed_ += Time::Delta();
  if (!IsCalmFrame()) return;
  // Where no GPU draws, clouds and boats go on by whole pixels: less would hardly show, and cost as much.
  if (calmFrames > 1 && waiting_ <= 0 && passed_ * speed * Screen::CanvasScale() < 1) return;
  float seconds = std::exchange(passed_, 0.f);
  if (waiting_ > 0) {
    waiting_ -= seconds;
    return;
  }
  Vec3 place = node().LocalPosition();
  float step = speed * seconds;
  place.x = to > place.x ? std::min(place.x + step, to) : std::max(place.x - step, to);
  if (place.x == to) {
    waiting_ = pause;
    if (returns) {
      std::swap(from, to);
      Vec3 scale = node().Scale();
      node().SetScale({-scale.x, scale.y, scale.z});
    } else {
      place.x = from;
    }
  }
  node().SetLocalPosition(place);
}
