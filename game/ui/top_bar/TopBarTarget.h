#pragma once

#include <optional>

#include "engine/object/Action.h"
#include "engine/object/Vec.h"
#include "game/data/RewardType.h"

// Where on the top bar a reward flies to, and the pulse of the counter that it reaches.
struct TopBarTarget {
  Vec3 place;
  Action<> pulse;

  static inline std::optional<Vec3> (*placeOfTourHearts)() = []() -> std::optional<Vec3> { return {}; };

  // Kinds without a counter of their own go to the boosters.
  static TopBarTarget Of(RewardType type);
};
