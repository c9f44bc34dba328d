#pragma once

// Writes the result of a level down outside of it: progress, hearts and what else counts wins. Nothing is
// recorded yet.
class LevelManager {
 public:
  static int GetNextLevelPlay(int) { return 1; }
};
