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

  // A mark for whoever wants the next scene to wait; levels themselves take no notice of it.
  static inline bool isDelayLoadScene = false;
  static void SetDelayLoading(bool isDelayed) { isDelayLoadScene = isDelayed; }
  static bool IsDelayLoading() { return isDelayLoadScene; }

  static std::string GetTimeFormat(int seconds);
  static bool IsFirstTimePlay();  // no level won yet
};
