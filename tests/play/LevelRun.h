#pragma once

#include <functional>
#include <string>

// How a level went.
struct LevelResult {
  bool won = false;
  int score = 0, score2 = 0;  // what counts for the goal; the second is for a second dish
  double spare = 0;           // by how much the goal was passed; 0.2 is a fifth
  double seconds = 0;         // of play
  int timeLeft = 0, missed = 0, taps = 0;
  int stage = 0;        // the level, or the last stage of an endless game
  std::string covered;  // what could not be pressed
};

// Plays one level in the running game.
class LevelRun {
 public:
  // Puts a restaurant that is no part of the game where its download would lie.
  static void Install(int restaurant);
  // Goes to the level, with the kitchen that a player has bought by then out of the coins of the levels
  // before.
  static void Start(int restaurant, int level);
  // The same for an endless game, as far as a player has come who may first play one.
  static void StartEndless(int restaurant);
  // Taps like a middling player, or not at all, until the level is over.
  static LevelResult Play(bool idle = false, const std::function<void()>& eachFrame = {},
                          double secondsPerTap = kSecondsPerTap);

  static constexpr double kSecondsPerTap = 0.35;
  static constexpr double kSlower = 0.3;  // at most, when a player is tired or distracted
  static constexpr int kLevelOfEndless = 23;

 private:
  static void Open(int restaurant, int level);
  static void BuyUpgrades(int restaurant, int level);
};
