#pragma once

#include <string>

// Small things around a level: the boosts used in it, and a clock's text.
class GameSupport {
 public:
  static inline int countUsingPudding = 0, countUsingCupcake = 0, countUsingGroceries = 0;
  static void CountUsingPudding() { ++countUsingPudding; }
  static void CountUsingCupcake() { ++countUsingCupcake; }
  static void CountUsingGroceries() { ++countUsingGroceries; }
  static void Reset() { countUsingPudding = countUsingCupcake = countUsingGroceries = 0; }

  static std::string GetTimeFormat(int seconds);
  static bool IsFirstTimePlay();  // no level won yet
};
