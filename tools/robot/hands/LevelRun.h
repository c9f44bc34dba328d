#pragma once

#include <functional>
#include <string>

// How a level went.
struct PlayedLevel {
  bool won = false;
  bool isForbidden = false;   // lost by what the level forbids
  int score = 0, score2 = 0;  // what counts for the goal; the second is for a second dish
  double spare = 0;           // by how much the goal was passed; 0.2 is a fifth
  double seconds = 0;         // of play
  double idle = 0;            // the share of it in which no order was waiting
  double empty = 0;           // the share in which nothing could be done, since all was cooking
  double guests = 0;          // with an order, on average
  double angry = 0;           // the share in which somebody was about to leave
  int timeLeft = 0, missed = 0, taps = 0;
  int waiting = 0;      // guests whose order still stood at the end
  int stage = 0;        // the level, or the last stage of an endless game
  std::string covered;  // what could not be pressed
};

// How somebody taps.
struct Hands {
  double secondsPerTap = 0.6;
  bool isIdle = false;   // does nothing at all
  bool isHuman = false;  // never twice equally fast, and now and then elsewhere in thought

  // Somebody of those who play: one is quicker than the other.
  static Hands OfAPerson();
  double UntilNextTap() const;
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
  // What a player has bought for the kitchen once so many levels are won.
  static void BuyUpgrades(int restaurant, int level);
  // Taps until the level is over.
  static PlayedLevel Play(const Hands& hands = {}, const std::function<void()>& eachFrame = {});

  static constexpr int kLevelOfEndless = 23;

 private:
  static void Open(int restaurant, int level);
};
