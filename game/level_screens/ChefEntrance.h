#pragma once

#include <optional>

#include "engine/object/Node.h"

// The chef beside a result: comes in from the left with a small swing, and leaves the same way.
class ChefEntrance : public Component {
 public:
  void Enter();
  void Leave();

 private:
  float Place();
  std::optional<float> place_;  // where the screen file has put it
};
