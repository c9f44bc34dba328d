// What the ear makes of a sound: the room around it, and how loud it is.

#include <algorithm>
#include <cmath>

#include "tools/pack/SoundParts.h"

// Several echoes of odd lengths that feed themselves blur into a room.
void AddRoom(const Samples& heard, const SoundRecipe& recipe, int side, Samples& out) {
  if (recipe.reverb <= 0) return;
  constexpr double kEchoes[] = {0.0241, 0.0273, 0.0299, 0.0317, 0.0343, 0.0371, 0.0397, 0.0421};
  constexpr double kWalls[] = {0.0121, 0.0089, 0.0047};
  // The second side's rings are half a millisecond longer, so the two sides differ and the room
  // sounds wide.
  double spread = side * 0.00053, rate = recipe.rate;
  size_t length = heard.size() + static_cast<size_t>(recipe.reverbTime * rate);
  Samples in(length), room(length);
  // The first wall is some steps away, and low tones would only rumble.
  auto first = static_cast<size_t>(0.012 * rate);
  auto lowest = static_cast<float>(kTurn * 180 / rate);
  float low = 0;
  for (size_t i = first; i < length && i - first < heard.size(); ++i) {
    // Follows only the slow part of the sound, below about 180 Hz, which the next line takes away.
    low += lowest * (heard[i - first] - low);
    in[i] = heard[i - first] - low;
  }
  for (double seconds : kEchoes) {
    // What is left after one round, so that after the reverb time a thousandth remains: with 1.5
    // s, the ring of 0.0241 s keeps 0.895 and goes round some 62 times.
    auto back = static_cast<float>(std::pow(0.001, seconds / recipe.reverbTime));
    Samples ring(static_cast<size_t>((seconds + spread) * rate));
    float dull = 0;
    size_t at = 0;
    for (size_t i = 0; i < length; ++i) {
      // Holds what was written one round ago, so it has to be read before it is overwritten. The
      // smoothing on the way back makes high tones die sooner than low ones.
      float& place = ring[at];
      at = at + 1 == ring.size() ? 0 : at + 1;
      room[i] += place * 0.35f;
      dull += 0.7f * (place - dull);
      place = in[i] + back * dull;
    }
  }
  for (double seconds : kWalls) {
    Samples ring(static_cast<size_t>((seconds + spread) * rate) + 1);
    size_t at = 0;
    for (float& sample : room) {
      float& place = ring[at];
      at = at + 1 == ring.size() ? 0 : at + 1;
      // An all-pass: it scatters the echoes in time but leaves every pitch as loud as before.
      float through = place - 0.6f * sample;
      place = sample + 0.6f * through;
      sample = through;
    }
  }
  if (out.size() < length) out.resize(length);
  for (size_t i = 0; i < length; ++i) out[i] += static_cast<float>(recipe.reverb) * room[i];
}

namespace {

// The weighting of ITU-R BS.1770: a head that favours high tones, and ears that miss very low ones.
class Ear {
 public:
  explicit Ear(double rate) {
    // Worked out from the rate, so that the curve stays the same at any of them. k, q and all are
    // used again for the second filter, so head_ must be set before they change.
    double k = std::tan(kTurn / 2 * 1681.974450955533 / rate), q = 0.7071752369554196;
    double high = std::pow(10, 3.999843853973347 / 20), band = std::pow(high, 0.4996667741545416);
    double all = 1 + k / q + k * k;
    head_ = {(high + band * k / q + k * k) / all, 2 * (k * k - high) / all,
             (high - band * k / q + k * k) / all, 2 * (k * k - 1) / all, (1 - k / q + k * k) / all};
    k = std::tan(kTurn / 2 * 38.13547087602444 / rate), q = 0.5003270373238773;
    all = 1 + k / q + k * k;
    low_ = {1, -2, 1, 2 * (k * k - 1) / all, (1 - k / q + k * k) / all};
  }
  double Hear(double in) { return low_.Run(head_.Run(in)); }

 private:
  struct Stage {
    double b0, b1, b2, a1, a2, first = 0, second = 0;
    double Run(double in) {
      double out = b0 * in + first;
      // Takes the old second, so it must come before the line that replaces it. Both carry over to
      // the next sample, which is why each channel needs an Ear of its own.
      first = b1 * in - a1 * out + second;
      second = b2 * in - a2 * out;
      return out;
    }
  };
  Stage head_{}, low_{};
};

}  // namespace

double Loudness(const std::vector<Samples>& channels, int rate, bool isWhole) {
  auto decibels = [](double power) { return -0.691 + 10 * std::log10(std::max(power, 1e-12)); };
  // Tenths of a second, of which four make a moment.
  auto tenth = static_cast<size_t>(rate / 10);
  // The spare tenths hold the last, unfinished one and give even the shortest sound one whole
  // moment. A sound of 0.1 s is thus averaged over 0.4 s and counts 6 dB less.
  std::vector<double> power(channels[0].size() / tenth + 4);
  for (const Samples& channel : channels) {
    Ear ear(rate);
    for (size_t i = 0; i < channel.size(); ++i) {
      double heard = ear.Hear(channel[i]);
      // A single channel counts twice, as it will come from both sides.
      power[i / tenth] += heard * heard / static_cast<double>(tenth) * (channels.size() == 1 ? 2 : 1);
    }
  }
  std::vector<double> moments;
  for (size_t i = 0; i + 3 < power.size(); ++i)
    moments.push_back((power[i] + power[i + 1] + power[i + 2] + power[i + 3]) / 4);
  double loudest = std::ranges::max(moments);
  if (!isWhole) return decibels(loudest);
  double sum = 0;
  int count = 0;
  // Pauses 20 dB or more below the loudest moment don't pull the average down. The loudest itself
  // always counts, so count is at least 1.
  for (double moment : moments)
    if (decibels(moment) > decibels(loudest) - 20) sum += moment, ++count;
  return decibels(sum / count);
}
