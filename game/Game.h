#pragma once

#include "engine/app/App.h"

// The game as a whole: what must stand before its first scene.
class Game {
 public:
  // Opens the engine and loads the first scene.
  static void Open(const AppSettings& settings);
};
