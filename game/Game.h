#pragma once

#include "engine/app/App.h"
#include "engine/data/SettingsStore.h"

// The game as a whole: what must stand before its first scene.
class Game {
 public:
  // Opens the engine and loads the first scene.
  static void Open(const AppSettings& settings);
  // Shows, in a window, why there is no playing now.
  static void Explain(AppSettings settings, const SaveError& error);
};
