#pragma once

#include <functional>
#include <map>
#include <string>

#include "tools/robot/hands/LevelRun.h"

// Plays the whole game by tapping only, as a person does: cooks, follows the lessons, buys upgrades with the
// coins at hand, does up the next restaurant and moves on to it.
class Player {
 public:
  using LevelReport = std::function<void(const PlayedLevel&)>;

  // Until that many levels of the restaurant are won, wherever the player stands now. Throws a DriverError
  // when the game leads nowhere.
  void PlayTo(int restaurant, int level, const LevelReport& afterLevel = {});
  // One tap towards the next level, when nothing else is going on.
  void TapOnwards();

 private:
  bool TapAtMost(int times, const std::string& button);
  bool MoveOn();

  std::map<std::string, int> taps_;  // since the last level
};
