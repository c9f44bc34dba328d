// From a recipe's notes to the finished sound.

#include <algorithm>
#include <array>
#include <cmath>

#include "tools/pack/SoundParts.h"

namespace {

// The release falls from whatever level the note had reached at its end, so one cut short during
// its attack doesn't jump. Squaring the rest leaves a quarter halfway through the release. An
// attack, decay or release of 0 is never divided by.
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

class Rendering {
 public:
  explicit Rendering(const SoundRecipe& recipe) : recipe_(recipe), rate_(recipe.rate) {}

  // Works once for each object, as the channels are moved out at the end. Each note gets the next
  // seed, so the same recipe gives the same noise every time.
  std::vector<Samples> Make() {
    uint32_t seed = 1;
    bool isStereo = false;
    for (const auto& voice : recipe_.voices) {
      isStereo |= voice.pan != 0;
      for (const auto& note : voice.notes) Play(voice, note, seed++);
    }
    std::vector<Samples> channels;
    for (int side = 0; side < (isStereo ? 2 : 1); ++side) {
      Samples& channel = sides_[static_cast<size_t>(side)];
      // Echo changes its samples in place, so each side needs a fresh copy; otherwise the second
      // side's room would hear the echoes twice.
      Samples heard = heard_;
      Echo(channel);
      if (recipe_.reverb > 0) Echo(heard);
      AddRoom(heard, recipe_, side, channel);
      Fit(channel);
      channels.push_back(std::move(channel));
    }
    if (recipe_.length <= 0) TrimEnd(channels);
    return channels;
  }

 private:
  // Bends time within the beat and leaves whole beats where they are. With tempo 120 and swing
  // 0.62, beat 1.5 becomes 1.62 beats, which is 0.81 s.
  double Seconds(double beat) const {
    double whole = std::floor(beat), part = beat - whole, half = recipe_.swing;
    part = part < 0.5 ? part * 2 * half : half + (part - 0.5) * 2 * (1 - half);
    return (whole + part) * 60 / recipe_.tempo;
  }

  void Play(const SoundRecipe::Voice& voice, const SoundRecipe::Note& note, uint32_t seed) {
    constexpr double kJoin = 0.4;  // seconds in which the ends of a steady sound pass into each other
    Noise noise(seed), hand(seed * 31 + 7);
    // Both ends go through the swing, so at 120 and 0.62 two half beats last 0.31 s and 0.19 s.
    double start = Seconds(note.start), held = Seconds(note.start + note.beats) - start;
    double gain = voice.volume * note.loudness;
    start += voice.strum * note.inChord;
    if (voice.loose > 0) {
      // Never before 0, since the start becomes an unsigned index below.
      start = std::max(0.0, start + voice.loose * hand.Next());
      gain *= 1 + 0.15 * hand.Next();
    }
    double seconds = held + voice.release;
    // In a loop, Fit folds the extra 0.4 s onto the beginning. There the squares of the two fades
    // add up to 1, as 0.25 and 0.75 after 0.1 s, so that the join keeps its power.
    if (voice.isSteady) start = 0, held = recipe_.length, seconds = recipe_.length + kJoin;
    auto first = static_cast<size_t>(start * rate_), count = static_cast<size_t>(seconds * rate_);
    Samples tone = MakeTone(voice, note, held, recipe_.rate, count, noise);
    for (Samples* samples : {&sides_[0], &sides_[1], &heard_})
      if (samples->size() < first + count) samples->resize(first + count);
    // Squares of left and right add up to 1, so a voice is as strong wherever it stands; in the
    // middle each side gets 0.71.
    auto left = static_cast<float>(std::sqrt((1 - voice.pan) / 2)),
         right = static_cast<float>(std::sqrt((1 + voice.pan) / 2)), toRoom = static_cast<float>(voice.room);
    for (size_t i = 0; i < count; ++i) {
      double time = static_cast<double>(i) / rate_;
      double now = voice.isSteady ? std::sqrt(std::clamp(std::min(time, seconds - time) / kJoin, 0.0, 1.0))
                                  : Envelope(voice, time, held);
      if (voice.tremoloDepth > 0)
        now *= 1 - voice.tremoloDepth / 2 * (1 - std::cos(kTurn * voice.tremoloRate * time));
      auto value = static_cast<float>(tone[i] * now * gain);
      sides_[0][first + i] += value * left;
      sides_[1][first + i] += value * right;
      heard_[first + i] += value * 0.7f * toRoom;
    }
  }

  void Echo(Samples& samples) const {
    auto delay = static_cast<size_t>(recipe_.echoTime * rate_);
    if (recipe_.echoLoudness <= 0 || delay == 0) return;
    // Room for the repeats until they fall below a hundredth: at 0.3 that is 4, as 0.3 to the
    // fourth is 0.008.
    int times = static_cast<int>(std::ceil(std::log(0.01) / std::log(recipe_.echoLoudness)));
    samples.resize(samples.size() + delay * static_cast<size_t>(std::max(times, 1)));
    // Going forwards, each sample takes from one that already holds its own echoes, so a single
    // pass gives all repeats.
    for (size_t i = delay; i < samples.size(); ++i)
      samples[i] += static_cast<float>(recipe_.echoLoudness) * samples[i - delay];
  }

  // What lies below all hearing only takes room from the rest.
  void RemoveOffset(Samples& samples) const {
    Filter filter;
    filter.Tune(22, rate_, 1.4);
    // A fifth of a second of silence lets the filter die away instead of being cut off.
    samples.resize(samples.size() + static_cast<size_t>(rate_ / 5));
    for (float& sample : samples) sample = static_cast<float>(filter.Run(SoundRecipe::Filter::High, sample));
  }

  void Fit(Samples& samples) const {
    RemoveOffset(samples);
    auto length = recipe_.length > 0 ? static_cast<size_t>(recipe_.length * rate_) : samples.size();
    if (recipe_.loops) {
      // A tail longer than the loop goes round several times: with a length of 1000, sample 2300
      // lands on 300.
      for (size_t i = length; i < samples.size(); ++i) samples[i % length] += samples[i];
      samples.resize(length);
      return;
    }
    samples.resize(length);
    FadeOut(samples);
  }
  void FadeOut(Samples& samples) const {
    size_t fade = std::min(samples.size(), static_cast<size_t>(rate_ / 100));
    for (size_t i = 0; i < fade; ++i)
      samples[samples.size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);
  }

  // Echoes and rooms go on long after nobody hears them.
  void TrimEnd(std::vector<Samples>& channels) const {
    float peak = 0;
    size_t last = 0;
    for (const Samples& channel : channels)
      for (float sample : channel) peak = std::max(peak, std::abs(sample));
    // The search goes on from the last place found, so both channels end together, at the later
    // one.
    for (const Samples& channel : channels)
      for (size_t i = last; i < channel.size(); ++i)
        if (std::abs(channel[i]) > peak / 700) last = i;
    for (Samples& channel : channels) {
      channel.resize(std::min(channel.size(), last + static_cast<size_t>(rate_ / 50)));
      FadeOut(channel);
    }
  }

  const SoundRecipe& recipe_;
  const double rate_;
  std::array<Samples, 2> sides_;
  Samples heard_;  // by the room
};

}  // namespace

std::string SoundRecipe::Render() const {
  constexpr double kHighest = 0.85;
  std::vector<Samples> channels = Rendering(*this).Make();
  // Above zero, so that silence doesn't divide by it below.
  float peak = 1e-6f;
  for (const Samples& channel : channels)
    for (float sample : channel) peak = std::max(peak, std::abs(sample));
  // The gap in decibels as a factor: from -26 to -20 is about 2. The limit on the peak comes after
  // it and wins, so a sound with sharp peaks may stay quieter than its recipe asks.
  double gain = std::pow(10, (loudness - Loudness(channels, rate, IsLong())) / 20);
  gain = std::min(gain, kHighest / peak);
  for (Samples& channel : channels)
    for (float& sample : channel) sample *= static_cast<float>(gain);
  return IsLong() ? WriteOgg(channels, rate) : WriteWav(channels, rate);
}
