#pragma once

#include <cstdint>
#include <utility>

// The game's one source of chance. The same seed gives the same run.
class Random {
 public:
  static void Seed(uint64_t seed);
  static uint64_t Next();
  static int Range(int from, int below);  // whole numbers; `below` is never reached
  static float Range(float from, float to);
  static float Unit() { return Range(0.f, 1.f); }

  template <class List>
  static void Shuffle(List& list) {
    for (int i = static_cast<int>(list.size()) - 1; i > 0; --i) std::swap(list[i], list[Range(0, i + 1)]);
  }

 private:
  static inline uint64_t state = 0x9e3779b97f4a7c15;
};
