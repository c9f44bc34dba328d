// The sound itself: oscillators, envelopes, filters and rooms.

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <numbers>

#include "tools/pack/SoundRecipe.h"

namespace {

using Samples = std::vector<float>;
constexpr double kTurn = 2 * std::numbers::pi;

struct Noise {
  uint32_t state;
  double Next() {
    state ^= state << 13;
    state ^= state >> 17;
    state ^= state << 5;
    return state / 2147483648.0 - 1;
  }
};

// Rounds the jumps of square and saw waves, which would otherwise ring with tones that do not belong there.
double Smooth(double phase, double step) {
  if (phase < step) {
    double t = phase / step;
    return t + t - t * t - 1;
  }
  if (phase > 1 - step) {
    double t = (phase - 1) / step;
    return t * t + t + t + 1;
  }
  return 0;
}

double Shape(const SoundRecipe::Voice& voice, double phase, double step) {
  switch (voice.wave) {
    case SoundRecipe::Wave::Triangle:
      return 4 * std::abs(phase - 0.5) - 1;
    case SoundRecipe::Wave::Saw:
      return 2 * phase - 1 - Smooth(phase, step);
    case SoundRecipe::Wave::Square: {
      double fall = phase + 1 - voice.width;
      return (phase < voice.width ? 1 : -1) + Smooth(phase, step) - Smooth(fall - std::floor(fall), step);
    }
    default:
      return std::sin(kTurn * phase);
  }
}

double Envelope(const SoundRecipe::Voice& voice, double time, double held) {
  auto before = [&](double t) {
    if (t < voice.attack) return t / voice.attack;
    // A fall by equal parts in equal times sounds even.
    double fallen = voice.decay > 0 ? std::exp(-4 * (t - voice.attack) / voice.decay) : 0;
    return voice.level + (1 - voice.level) * fallen;
  };
  if (time < held) return before(time);
  double left = voice.release > 0 ? 1 - (time - held) / voice.release : 0;
  return left <= 0 ? 0 : before(held) * left * left;
}

// Keeps its shape at every frequency, and may be turned while it runs.
struct Filter {
  double first = 0, second = 0;
  double Run(SoundRecipe::Filter kind, double in, double frequency, double rate) {
    double g = std::tan(std::numbers::pi * std::min(frequency, rate * 0.45) / rate), damping = 1.2;
    double high = (in - (damping + g) * first - second) / (1 + g * (damping + g));
    double band = g * high + first, low = g * band + second;
    first = g * high + band;
    second = g * band + low;
    return kind == SoundRecipe::Filter::Low ? low : kind == SoundRecipe::Filter::High ? high : band;
  }
};

// One string, plucked: a short noise that runs round and loses its edge.
struct String {
  Samples ring;
  size_t at = 0;
  String(double period, Noise& noise) : ring(static_cast<size_t>(std::max(2.0, period))) {
    for (float& sample : ring) sample = static_cast<float>(noise.Next());
  }
  double Next() {
    size_t next = (at + 1) % ring.size();
    float now = ring[at];
    ring[at] = 0.498f * (ring[at] + ring[next]);
    at = next;
    return now;
  }
};

struct Stereo {
  Samples left, right;
};

void Play(const SoundRecipe& recipe, const SoundRecipe::Voice& voice, const SoundRecipe::Note& note,
          uint32_t seed, Stereo& out) {
  double rate = recipe.rate, beat = 60 / recipe.tempo, held = note.beats * beat;
  size_t start = static_cast<size_t>(note.start * beat * rate),
         count = static_cast<size_t>((held + voice.release) * rate);
  double gain = voice.volume * note.loudness;
  float toLeft = static_cast<float>(gain * std::sqrt((1 - voice.pan) / 2)),
        toRight = static_cast<float>(gain * std::sqrt((1 + voice.pan) / 2));
  Noise noise{seed * 2654435761u | 1};
  String string(voice.wave == SoundRecipe::Wave::Pluck ? rate / note.pitch : 2, noise);
  Filter filter;
  struct Oscillator {
    double step, loudness, phase = 0;
  };
  std::vector<Oscillator> oscillators;
  for (const auto& partial : voice.partials)
    for (double apart : voice.detune > 0 ? std::vector{-0.5, 0.5} : std::vector{0.0})
      oscillators.push_back({note.pitch * partial.ratio * std::exp2(apart * voice.detune / 12) / rate,
                             partial.loudness / (voice.detune > 0 ? 2 : 1)});
  bool bends = voice.slideTime > 0 || voice.vibratoRate > 0;
  if (out.left.size() < start + count) out.left.resize(start + count), out.right.resize(start + count);
  for (size_t i = 0; i < count; ++i) {
    double time = static_cast<double>(i) / rate, halfTones = 0;
    if (voice.slideTime > 0) halfTones += voice.slideBy * std::min(time / voice.slideTime, 1.0);
    if (voice.vibratoRate > 0) halfTones += voice.vibratoDepth * std::sin(kTurn * voice.vibratoRate * time);
    double sample = 0;
    if (voice.wave == SoundRecipe::Wave::Noise) {
      sample = noise.Next();
    } else if (voice.wave == SoundRecipe::Wave::Pluck) {
      sample = string.Next();
    } else {
      double bend = bends ? std::exp2(halfTones / 12) : 1;
      for (Oscillator& one : oscillators) {
        double step = one.step * bend;
        if (step < 0.5) sample += Shape(voice, one.phase, step) * one.loudness;
        one.phase += step;
        one.phase -= std::floor(one.phase);
      }
    }
    if (voice.filter != SoundRecipe::Filter::None) {
      double frequency =
          voice.filterFrom * std::pow(voice.filterTo / voice.filterFrom, std::min(time / held, 1.0));
      sample = filter.Run(voice.filter, sample, frequency, rate);
    }
    auto value = static_cast<float>(sample * Envelope(voice, time, held));
    out.left[start + i] += value * toLeft;
    out.right[start + i] += value * toRight;
  }
}

void Echo(Samples& samples, size_t delay, double loudness) {
  if (loudness <= 0 || delay == 0) return;
  int times = static_cast<int>(std::ceil(std::log(0.01) / std::log(loudness)));
  samples.resize(samples.size() + delay * static_cast<size_t>(std::max(times, 1)));
  for (size_t i = delay; i < samples.size(); ++i)
    samples[i] += static_cast<float>(loudness) * samples[i - delay];
}

// Several echoes of odd lengths that feed themselves blur into a room.
void Reverb(Samples& samples, const SoundRecipe& recipe, double spread) {
  if (recipe.reverb <= 0) return;
  samples.resize(samples.size() + static_cast<size_t>(recipe.reverbTime * recipe.rate));
  Samples room(samples.size());
  for (double seconds : {0.0297, 0.0371, 0.0411, 0.0437}) {
    auto delay = static_cast<size_t>((seconds + spread) * recipe.rate);
    auto back = static_cast<float>(std::pow(0.001, seconds / recipe.reverbTime));
    Samples ring(delay);
    float dull = 0;
    for (size_t i = 0; i < samples.size(); ++i) {
      float& place = ring[i % delay];
      room[i] += place / 4;
      dull += 0.6f * (place - dull);
      place = samples[i] + back * dull;
    }
  }
  for (double seconds : {0.005, 0.0017}) {
    auto delay = static_cast<size_t>((seconds + spread) * recipe.rate) + 1;
    Samples ring(delay);
    for (size_t i = 0; i < room.size(); ++i) {
      float& place = ring[i % delay];
      float out = place - 0.7f * room[i];
      place = room[i] + 0.7f * out;
      room[i] = out;
    }
  }
  for (size_t i = 0; i < samples.size(); ++i) samples[i] += static_cast<float>(recipe.reverb) * room[i];
}

void Fit(Samples& samples, const SoundRecipe& recipe) {
  if (recipe.length <= 0) return;
  auto length = static_cast<size_t>(recipe.length * recipe.rate);
  if (recipe.loops) {
    for (size_t i = length; i < samples.size(); ++i) samples[i % length] += samples[i];
    samples.resize(length);
    return;
  }
  samples.resize(length);
  size_t fade = std::min(length, static_cast<size_t>(recipe.rate / 100));
  for (size_t i = 0; i < fade; ++i)
    samples[length - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);
}

void Add(std::string& out, uint32_t value, int bytes) {
  for (int i = 0; i < bytes; ++i) out += static_cast<char>(value >> 8 * i & 0xff);
}

}  // namespace

std::string SoundRecipe::Render() const {
  Stereo sound;
  uint32_t seed = 1;
  bool isStereo = false;
  for (const Voice& voice : voices) {
    isStereo |= voice.pan != 0;
    for (const Note& note : voice.notes) Play(*this, voice, note, seed++, sound);
  }
  std::array<Samples*, 2> channels{&sound.left, &sound.right};
  float peak = 1e-6f;
  for (size_t i = 0; i < (isStereo ? 2u : 1u); ++i) {
    Echo(*channels[i], static_cast<size_t>(echoTime * rate), echoLoudness);
    Reverb(*channels[i], *this, i * 0.0007);
    Fit(*channels[i], *this);
    for (float sample : *channels[i]) peak = std::max(peak, std::abs(sample));
  }
  uint32_t count = isStereo ? 2 : 1, size = static_cast<uint32_t>(sound.left.size()) * 2 * count;
  std::string wav = "RIFF";
  Add(wav, 36 + size, 4);
  wav += "WAVEfmt ";
  Add(wav, 16, 4);
  Add(wav, 1, 2);
  Add(wav, count, 2);
  Add(wav, static_cast<uint32_t>(rate), 4);
  Add(wav, static_cast<uint32_t>(rate) * 2 * count, 4);
  Add(wav, 2 * count, 2);
  Add(wav, 16, 2);
  wav += "data";
  Add(wav, size, 4);
  for (size_t i = 0; i < sound.left.size(); ++i)
    for (uint32_t channel = 0; channel < count; ++channel)
      Add(wav,
          static_cast<uint16_t>(
              static_cast<int16_t>(std::lround((*channels[channel])[i] / peak * volume * 32'767))),
          2);
  return wav;
}
