/*
 * Sums the voices into blocks of stereo samples, resampled to kRate and scaled by gains that
 * glide. Play, Stop, Pause, SetVolume and Lower only leave flags and targets under the mutex; Mix
 * takes the same mutex and moves towards them sample by sample. A voice that is finished drops its
 * stream, which is how Mix knows to erase it before the limiter runs over the sum.
 */
#include "engine/sound/Mixer.h"

#include <algorithm>
#include <cstring>
#include <utility>

static constexpr float kFade = 1 / (0.015f * Mixer::kRate);
static constexpr float kLowering = 1 / (0.02f * Mixer::kRate), kRising = 1 / (0.2f * Mixer::kRate);

// The stream's next sample becomes the latest of the past; after its end come silent ones.
void Mixer::Voice::Take() {
  // The regions overlap, hence memmove. The zeros stay in place as silence if no sample can be had
  // below.
  std::memmove(past[0], past[1], sizeof past - sizeof past[0]);
  past[3][0] = past[3][1] = 0;
  if (next == filled) {
    next = filled = 0;
    // A damaged stream may give nothing even from its beginning.
    for (int i = 0; i < 2 && filled == 0; ++i) {
      // A loop at its end reads nothing, rewinds and reads again in the second pass; if that gives
      // nothing either, it is over.
      filled = isOver ? 0 : stream->Read(ahead[0], kAhead);
      if (filled > 0) break;
      if (!start.loops)
        isOver = true;
      else
        stream->Rewind();
    }
    if (filled == 0) isOver = true;
  }
  if (next == filled) return;
  std::memcpy(past[3], ahead[next++], sizeof past[3]);
}

void Mixer::Voice::AddTo(float* out, size_t count) {
  // Stream samples per device sample: 22050 Hz at pitch 1 gives 0.5.
  double step = start.pitch * stream->rate / kRate;
  bool wasOver = isOver;
  for (size_t i = 0; i < count; ++i, out += 2) {
    bool isSilent = isPaused || isStopped;
    fade = isSilent ? std::max(0.f, fade - kFade) : std::min(1.f, fade + kFade);
    // Leaving before anything is taken keeps the place in the stream, so a paused voice resumes
    // there.
    if (isSilent && fade == 0) break;
    volume += (start.volume - volume) * kFade;
    if (lowerFor > 0) lowerFor -= 1.0 / kRate;
    float to = lowerFor > 0 ? lowerTo : 1;
    lowered += (to - lowered) * (to < lowered ? kLowering : kRising);
    // The initial 3 forces three calls before the first output, which brings the first sample to
    // past[1].
    for (; at >= 1; --at) Take();
    // A curve through four neighbours; a straight line between two would sound dull.
    auto t = static_cast<float>(at);
    float gain = fade * volume * lowered;
    for (int side = 0; side < 2; ++side) {
      float a = past[0][side], b = past[1][side], c = past[2][side], d = past[3][side];
      float value = b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
      out[side] += value * gain;
    }
    at += step;
  }
  // What is left of the past has been heard by now.
  if ((isStopped && fade == 0) || (wasOver && isOver)) stream.reset();
}

Mixer::Voice* Mixer::Find(int id) {
  auto found = std::ranges::find_if(voices_, [&](const auto& voice) { return voice->start.id == id; });
  return found == voices_.end() ? nullptr : found->get();
}

void Mixer::Play(std::unique_ptr<SoundStream> stream, const Start& start) {
  if (!stream) return;
  auto voice = std::make_unique<Voice>();
  voice->start = start;
  voice->volume = start.volume;
  voice->stream = std::move(stream);
  std::lock_guard lock(mutex_);
  if (voices_.size() < kMostVoices) voices_.push_back(std::move(voice));
}

void Mixer::Stop(int id) {
  std::lock_guard lock(mutex_);
  if (Voice* voice = Find(id)) voice->isStopped = true;
}

void Mixer::Pause(int id, bool isPaused) {
  std::lock_guard lock(mutex_);
  if (Voice* voice = Find(id)) voice->isPaused = isPaused;
}

void Mixer::SetVolume(int id, float volume) {
  std::lock_guard lock(mutex_);
  if (Voice* voice = Find(id)) voice->start.volume = volume;
}

void Mixer::Lower(int id, float to, double seconds) {
  std::lock_guard lock(mutex_);
  Voice* voice = Find(id);
  if (!voice) return;
  voice->lowerTo = to;
  // The longer time wins but the newest level holds: with 5 seconds left, a call for 2 changes
  // only the level.
  voice->lowerFor = std::max(voice->lowerFor, seconds);
}

bool Mixer::IsPlaying(int id) {
  std::lock_guard lock(mutex_);
  return Find(id) != nullptr;
}

void Mixer::Clear() {
  std::lock_guard lock(mutex_);
  voices_.clear();
  limiter_ = {};
}

void Mixer::Mix(float* out, size_t count) {
  std::fill_n(out, 2 * count, 0.f);
  std::lock_guard lock(mutex_);
  for (const auto& voice : voices_) voice->AddTo(out, count);
  std::erase_if(voices_, [](const auto& voice) { return !voice->stream; });
  limiter_.Run(out, count);
}
