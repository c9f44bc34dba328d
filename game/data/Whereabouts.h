#pragma once

namespace GamePlay {

// How a level is played.
enum class LevelModeType { Normal, Endless, WorldTour, Tulip };

// Where the player is. The levels' controller has these names too.
struct Whereabouts {
  static inline int currentRes = 1, currentRegion = 1, currentLevel = 1;
  static inline LevelModeType currentMode = LevelModeType::Normal;

  // --- written in gameplay/Whereabouts.cpp
  // With all that follows from it: whose coins are earned, and which restaurant is decorated.
  static void GoTo(int restaurant);
};

}  // namespace GamePlay
