#pragma once

#include "engine/time/Tween.h"

// Somebody or something that keeps crossing the street: it begins at its place, and goes from one end to the
// other ever after.
class MapPasser : public Component {
 public:
  float from = -1600, to = 1600;
  float speed = 100;     // units a second
  float pause = 0;       // before each new crossing
  bool returns = false;  // comes back the way it went, and faces it

  void OnEnable() override { Go(); }
  void OnDisable() override { going_.Kill(); }

  FIELDS(MapPasser, from, to, speed, pause, returns)

 private:
  void Go();
  void Arrive();
  Tween going_;
};
