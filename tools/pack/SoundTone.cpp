// One note: strings, pipes, bells, mouths and noise.

#include <algorithm>
#include <array>
#include <cmath>
#include <complex>

#include "tools/pack/SoundParts.h"

namespace {

using Voice = SoundRecipe::Voice;
using Wave = SoundRecipe::Wave;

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

double Shape(const Voice& voice, double phase, double step) {
  switch (voice.wave) {
    case Wave::Triangle:
      return 4 * std::abs(phase - 0.5) - 1;
    case Wave::Saw:
      return 2 * phase - 1 - Smooth(phase, step);
    case Wave::Square: {
      double fall = phase + 1 - voice.width;
      double middle = 2 * voice.width - 1;
      return (phase < voice.width ? 1 : -1) - middle + Smooth(phase, step) -
             Smooth(fall - std::floor(fall), step);
    }
    default:
      return std::sin(kTurn * phase);
  }
}

// By how much a tone falls with each sample when it is gone (60 dB less) after so many seconds.
double Fall(double seconds, int rate) { return seconds > 0 ? std::exp(-6.9 / (seconds * rate)) : 1; }

// A partial that keeps its pitch: turned on by one multiplication.
void AddPure(double step, double loudness, double ring, int rate, Samples& out) {
  std::complex<double> at(0, -loudness), turn = std::polar(Fall(ring, rate), kTurn * step);
  for (float& sample : out) {
    sample += static_cast<float>(at.real());
    at *= turn;
  }
}

void AddPartials(const Voice& voice, double pitch, double loudness, int rate, Samples& out) {
  bool bends = voice.slideTime > 0 || voice.vibratoRate > 0;
  Samples bend(bends ? out.size() : 0);
  for (size_t i = 0; i < bend.size(); ++i) {
    double time = static_cast<double>(i) / rate, halfTones = 0;
    if (voice.slideTime > 0) halfTones += voice.slideBy * std::min(time / voice.slideTime, 1.0);
    // A hand or a throat takes a moment to begin with it.
    halfTones += voice.vibratoDepth * std::min(time / 0.2, 1.0) * std::sin(kTurn * voice.vibratoRate * time);
    bend[i] = static_cast<float>(std::exp2(halfTones / 12));
  }
  for (const auto& partial : voice.partials) {
    double step = pitch * partial.ratio / rate, gain = partial.loudness * loudness, phase = 0;
    if (step >= 0.45 || gain == 0) continue;
    if (voice.wave == Wave::Sine && !bends) {
      AddPure(step, gain, partial.ring, rate, out);
      continue;
    }
    double fall = Fall(partial.ring, rate);
    for (size_t i = 0; i < out.size(); ++i, gain *= fall) {
      double now = bends ? step * bend[i] : step;
      if (now < 0.5) out[i] += static_cast<float>(Shape(voice, phase, now) * gain);
      phase += now;
      phase -= std::floor(phase);
    }
  }
}

// A plucked string: its shape runs round, and each time loses a little of its edge. The ring is as long as
// the wave to a small part of a sample, or the string would be out of tune.
void AddString(const Voice& voice, double pitch, double loudness, int rate, Noise& noise, Samples& out) {
  double turn = kTurn * pitch / rate, dull = 0.5 * (1 - voice.width);
  std::complex<double> loss = (1 - dull) + dull * std::polar(1.0, -turn);
  double length = rate / pitch + std::arg(loss) / turn;
  auto whole = static_cast<size_t>(std::max(2.0, length - 0.2));
  double rest = length - static_cast<double>(whole);
  double delay = std::sin((1 - rest) * turn / 2) / std::sin((1 + rest) * turn / 2);
  double ring = voice.partials[0].ring > 0 ? voice.partials[0].ring : 2.5;
  double keeps = std::min(0.99995, std::pow(0.001, 1 / (pitch * ring)) / std::abs(loss));

  // Pulled aside near its end by a finger that is not quite smooth.
  Samples string(whole);
  double edge = 0, softness = 0.15 + 0.75 * voice.width, middle = 0, power = 0;
  for (int round = 0; round < 2; ++round)
    for (size_t i = 0; i < whole; ++i) {
      double shape = static_cast<double>(i) < 0.21 * static_cast<double>(whole) ? 0.79 : -0.21;
      edge += softness * (shape + 0.25 * noise.Next() - edge);
      string[i] = static_cast<float>(edge);
    }
  for (float sample : string) middle += sample / static_cast<double>(whole);
  for (float& sample : string) {
    sample -= static_cast<float>(middle);
    power += sample * sample / static_cast<double>(whole);
  }
  auto gain = static_cast<float>(loudness * 0.5 / std::sqrt(power));

  double before = 0, in = 0, last = 0;
  size_t at = 0;
  for (float& sample : out) {
    double now = string[at];
    sample += static_cast<float>(now) * gain;
    double duller = keeps * ((1 - dull) * now + dull * before);
    before = now;
    last = delay * (duller - last) + in;
    in = duller;
    string[at] = static_cast<float>(last);
    at = at + 1 == whole ? 0 : at + 1;
  }
}

// Fat that spits, wood that bursts: short cracks at random, few of them loud.
void AddCrackle(const Voice& voice, int rate, Noise& noise, Samples& out) {
  double crack = 0, fall = 0;
  for (float& sample : out) {
    if ((noise.Next() + 1) / 2 < voice.width / rate) {
      double strength = (noise.Next() + 1) / 2;
      crack = std::max(crack, strength * strength * strength);
      fall = Fall(0.002 + 0.006 * (noise.Next() + 1), rate);
    }
    sample += static_cast<float>(crack * noise.Next());
    crack *= fall;
  }
}

// Where a mouth resounds as it says a vowel, and how loudly.
struct Mouth {
  std::array<double, 3> at, loudness;
};
Mouth Saying(char vowel) {
  switch (vowel) {
    case 'a':
      return {{760, 1250, 2600}, {1, 0.6, 0.3}};
    case 'e':
      return {{530, 1850, 2500}, {1, 0.5, 0.35}};
    case 'i':
      return {{290, 2250, 3000}, {1, 0.35, 0.3}};
    case 'o':
      return {{500, 880, 2500}, {1, 0.55, 0.12}};
    case 'u':
      return {{320, 800, 2300}, {1, 0.3, 0.06}};
    default:  // m, through the nose
      return {{260, 1050, 2200}, {1, 0.08, 0.04}};
  }
}

void Speak(const Voice& voice, double seconds, int rate, Samples& samples) {
  constexpr std::array<double, 3> kWidth{90, 120, 190};
  Mouth from = Saying(voice.vowels.front()), to = Saying(voice.vowels.back());
  std::array<Filter, 3> parts;
  std::array<double, 3> gain{};
  // High tones leave the lips more easily.
  Filter lips;
  lips.Tune(1200, rate, 1.6);
  for (size_t i = 0; i < samples.size(); ++i) {
    if (i % 32 == 0) {
      // The mouth has moved halfway through the word.
      double moved = std::clamp(static_cast<double>(i) / rate / seconds * 2 - 0.3, 0.0, 1.0);
      moved *= moved * (3 - 2 * moved);
      for (size_t k = 0; k < parts.size(); ++k) {
        double at = from.at[k] * std::pow(to.at[k] / from.at[k], moved) * voice.throat;
        double narrow = kWidth[k] * voice.throat / at;
        parts[k].Tune(at, rate, narrow);
        gain[k] = narrow * std::lerp(from.loudness[k], to.loudness[k], moved);
      }
    }
    double sum = 0, said = samples[i] - lips.Run(SoundRecipe::Filter::Low, samples[i]) * 0.85;
    for (size_t k = 0; k < parts.size(); ++k) sum += gain[k] * parts[k].Run(SoundRecipe::Filter::Band, said);
    samples[i] = static_cast<float>(sum * 2.5);
  }
}

void AddBreath(double loudness, double pitch, int rate, Noise& noise, Samples& out) {
  Filter around;
  around.Tune(pitch * 2, rate, 1.3);
  for (float& sample : out)
    sample += static_cast<float>(loudness * around.Run(SoundRecipe::Filter::Band, noise.Next()));
}

void AddKnock(const Voice& voice, int rate, Noise& noise, Samples& out) {
  Filter around;
  around.Tune(voice.knockAt, rate, 0.8);
  double loudness = voice.knock, fall = Fall(0.03, rate);
  for (size_t i = 0; i < std::min(out.size(), static_cast<size_t>(rate / 25)); ++i, loudness *= fall)
    out[i] += static_cast<float>(loudness * around.Run(SoundRecipe::Filter::Band, noise.Next()));
}

}  // namespace

Samples MakeTone(const Voice& voice, const SoundRecipe::Note& note, double seconds, int rate, size_t count,
                 Noise& noise) {
  Samples out(count);
  for (double apart : voice.detune > 0 ? std::vector{-0.5, 0.5} : std::vector{0.0}) {
    double pitch = note.pitch * std::exp2(apart * voice.detune / 12), loudness = voice.detune > 0 ? 0.6 : 1;
    if (voice.wave == Wave::Pluck)
      AddString(voice, pitch, loudness, rate, noise, out);
    else if (voice.wave != Wave::Noise && voice.wave != Wave::Crackle)
      AddPartials(voice, pitch, loudness, rate, out);
  }
  if (voice.wave == Wave::Noise)
    for (float& sample : out) sample = static_cast<float>(noise.Next());
  if (voice.wave == Wave::Crackle) AddCrackle(voice, rate, noise, out);
  if (voice.breath > 0) AddBreath(voice.breath, note.pitch, rate, noise, out);
  if (!voice.vowels.empty()) Speak(voice, seconds, rate, out);
  if (voice.filter != SoundRecipe::Filter::None) {
    Filter filter;
    for (size_t i = 0; i < count; ++i) {
      if (i == 0 || (i % 16 == 0 && voice.filterFrom != voice.filterTo)) {
        double passed = std::min(static_cast<double>(i) / rate / seconds, 1.0);
        filter.Tune(voice.filterFrom * std::pow(voice.filterTo / voice.filterFrom, passed), rate, 1.2);
      }
      out[i] = static_cast<float>(filter.Run(voice.filter, out[i]));
    }
  }
  if (voice.knock > 0) AddKnock(voice, rate, noise, out);
  return out;
}
