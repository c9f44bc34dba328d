#include "engine/data/Random.h"

void Random::Seed(uint64_t seed) { state = seed; }

// splitmix64: small, fast, and good enough for customers and prizes.
uint64_t Random::Next() {
  uint64_t z = state += 0x9e3779b97f4a7c15;
  z = (z ^ z >> 30) * 0xbf58476d1ce4e5b9;
  z = (z ^ z >> 27) * 0x94d049bb133111eb;
  return z ^ z >> 31;
}

int Random::Range(int from, int below) {
  if (below <= from) return from;
  auto span = static_cast<uint64_t>(static_cast<int64_t>(below) - from);
  return static_cast<int>(from + static_cast<int64_t>(static_cast<unsigned __int128>(Next()) * span >> 64));
}

float Random::Range(float from, float to) {
  return from + (to - from) * static_cast<float>(Next() >> 40) * (1.f / (1 << 24));
}
