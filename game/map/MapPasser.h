#pragma once

#include "engine/object/Node.h"

// Somebody or something that keeps crossing the street: it begins at its place, and goes from one end to the
// other ever after.
class MapPasser : public Component {
 public:
  float from = -1600, to = 1600;
  float speed = 100;     // units a second
  float pause = 0;       // before each new crossing
  bool returns = false;  // comes back the way it went, and faces it

  void OnUpdate() override;

  FIELDS(MapPasser, from, to, speed, pause, returns)

 private:
  float passed_ = 0, waiting_ = 0;
};
