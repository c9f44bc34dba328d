#pragma once

#include <string>
#include <utility>
#include <vector>

// Plays whichever mini-game is open, by taps, as somebody who never errs.
class MiniGameHands {
 public:
  using Moves = std::vector<std::pair<int, int>>;  // from tube to tube

  // The shortest solution of the ball-sort stage on the screen, as the drawn-up stages have it.
  static Moves BallSortSolution(const std::string& sourceFolder);

  // One move; false when there is nothing to do but wait.
  bool Move();
  static int Level();  // 0: no mini-game is open

 private:
  bool MoveBall();

  std::vector<int> stage_;  // the balls that the moves are for
  Moves moves_;
};
