#pragma once

#include <cstdint>

// Keeps the trusted clock on course when somebody turns the device's clock, also while the game is closed. It
// leans on the time since the machine was started, which nobody can set.
class DeviceClock {
 public:
  // With a clock that a test or a script moves, only its shift is remembered.
  static void Open(bool isReal);
  static void Step();
  // What somebody says who knows the time; what was remembered before goes.
  static void Trust(int64_t utcMillis);

 private:
  static void Remember();
  static inline bool isReal = false;
  static inline double nextLook = 0;
};
