#pragma once

// Writes the result of a level down outside of it: progress, hearts, and what else counts wins and losses.
class LevelManager {
 public:
  static void OnGameWin(int regionId, int restId, int levelId);
  static void OnGameLose(int regionId, int hotelId, int levelId);
  // The level that the player meets next in a restaurant.
  static int GetNextLevelPlay(int hotelId);
};
