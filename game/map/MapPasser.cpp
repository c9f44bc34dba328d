#include "game/map/MapPasser.h"

#include <cmath>

COMPONENT(MapPasser);

void MapPasser::Go() {
  float way = std::abs(to - node().LocalPosition().x);
  going_ = Tween::LocalMoveX(&node(), to, way / speed)
               .SetEase(Ease::Linear)
               .OnComplete({this, &MapPasser::Arrive});
}

void MapPasser::Arrive() {
  if (returns) {
    std::swap(from, to);
    Vec3 scale = node().Scale();
    node().SetScale({-scale.x, scale.y, scale.z});
  } else {
    Vec3 place = node().LocalPosition();
    node().SetLocalPosition({from, place.y, place.z});
  }
  going_ = Tween::Delay(this, pause, {this, &MapPasser::Go});
}
