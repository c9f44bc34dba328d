#pragma once

#include <optional>

#include "engine/object/Node.h"

// One of the staff beside a result: comes in from the nearer side with a small swing, and leaves the same
// way.
class ChefEntrance : public Component {
 public:
  void Enter();
  void Leave();

 private:
  float Place();
  float Side() { return Place() < 0 ? -1.f : 1.f; }
  std::optional<float> place_;  // where the screen file has put it
};
