#pragma once

#include <cmath>
#include <cstdint>
#include <numbers>
#include <string>
#include <vector>

#include "tools/pack/SoundRecipe.h"

// What a recipe's sound is put together from.

using Samples = std::vector<float>;
constexpr double kTurn = 2 * std::numbers::pi;

// The same at every run.
struct Noise {
  uint32_t state;
  explicit Noise(uint32_t seed) : state(seed * 2654435761u | 1) {}
  double Next() {
    state ^= state << 13;
    state ^= state >> 17;
    state ^= state << 5;
    return state / 2147483648.0 - 1;
  }
};

// Keeps its shape at every frequency, and may be turned while it runs.
class Filter {
 public:
  void Tune(double frequency, double rate, double damping) {
    g_ = std::tan(std::numbers::pi * std::min(frequency, rate * 0.45) / rate);
    damping_ = damping;
    scale_ = 1 / (1 + g_ * (damping + g_));
  }
  double Run(SoundRecipe::Filter kind, double in) {
    double high = (in - (damping_ + g_) * first_ - second_) * scale_;
    double band = g_ * high + first_, low = g_ * band + second_;
    first_ = g_ * high + band;
    second_ = g_ * band + low;
    return kind == SoundRecipe::Filter::Low ? low : kind == SoundRecipe::Filter::High ? high : band;
  }

 private:
  double g_ = 0, damping_ = 1, scale_ = 1, first_ = 0, second_ = 0;
};

// One note of a voice, before its loudness and place: so many samples of it.
Samples MakeTone(const SoundRecipe::Voice& voice, const SoundRecipe::Note& note, double seconds, int rate,
                 size_t count, Noise& noise);

// Adds what the room gives back, longer than what it heard; the sides differ a little.
void AddRoom(const Samples& heard, const SoundRecipe& recipe, int side, Samples& out);

// How loud the ear finds it, in LUFS: the loudest moment, or the whole without its pauses. A sound with one
// channel comes from both sides.
double Loudness(const std::vector<Samples>& channels, int rate, bool isWhole);

std::string WriteWav(const std::vector<Samples>& channels, int rate);
std::string WriteOgg(const std::vector<Samples>& channels, int rate);
