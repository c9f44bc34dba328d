#pragma once

#include <algorithm>
#include <array>
#include <cmath>

// Keeps loud moments below the device's limit without their edges being cut off: it hears everything some
// milliseconds ahead, and is quieter by the time that the loud moment is due.
class Limiter {
 public:
  static constexpr float kMost = 0.89f;  // -1 dB

  // Pairs of samples, left and right, in place.
  void Run(float* samples, size_t count) {
    for (size_t i = 0; i < count; ++i, samples += 2) {
      float peak = std::max(std::abs(samples[0]), std::abs(samples[1]));
      float needed = peak > kMost ? kMost / peak : 1;
      if (needed < 1 && needed <= lowest_ * 1.1f) held_ = kAhead;
      if (needed < lowest_) lowest_ = needed;
      if (needed < gain_) fall_ = std::max(fall_, (gain_ - needed) / kAhead);
      if (held_ > 0) {
        --held_;
        gain_ = std::max(lowest_, gain_ - fall_);
      } else {
        lowest_ = 1;
        fall_ = 0;
        gain_ += (1 - gain_) * kRecovery;
      }
      std::array<float, 2>& place = waiting_[at_];
      at_ = (at_ + 1) % kAhead;
      for (size_t side = 0; side < 2; ++side) {
        float due = std::clamp(place[side] * gain_, -kMost, kMost);
        place[side] = samples[side];
        samples[side] = due;
      }
    }
  }

 private:
  static constexpr int kAhead = 220;              // samples: 5 ms
  static constexpr float kRecovery = 1 / 6000.f;  // a seventh of a second

  std::array<std::array<float, 2>, kAhead> waiting_{};
  size_t at_ = 0;
  int held_ = 0;
  float gain_ = 1, lowest_ = 1, fall_ = 0;
};
