#pragma once

namespace GamePlay {

// Where the player is. The levels' controller has these names too.
struct Whereabouts {
  static inline int currentRes = 1, currentRegion = 1;

  // With all that follows from it: whose coins are earned, and which restaurant is decorated.
  static void GoTo(int restaurant);
};

}  // namespace GamePlay
