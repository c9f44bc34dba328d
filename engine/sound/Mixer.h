#pragma once

#include <memory>
#include <mutex>
#include <vector>

#include "engine/sound/Limiter.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundStream.h"

// Puts all that plays together into what the device gives out. Nothing begins or ends with a click: whoever
// stops, pauses or changes in loudness takes some milliseconds for it.
class Mixer {
 public:
  static constexpr int kRate = Sound::kRate;
  static constexpr size_t kMostVoices = 48;

  struct Start {
    int id = 0;
    float volume = 1;
    double pitch = 1;  // 2 is an octave higher, and twice as fast
    bool loops = false;
  };
  // With too many already, the sound is not heard, and nothing else changes.
  void Play(std::unique_ptr<SoundStream> stream, const Start& start);
  void Stop(int id);
  void Pause(int id, bool isPaused);
  void SetVolume(int id, float volume);
  // Steps back behind something else for a while.
  void Lower(int id, float to, double seconds);
  bool IsPlaying(int id);
  void Clear();  // at once

  // The next pairs of samples, left and right; called by the device's own thread.
  void Mix(float* out, size_t count);

 private:
  static constexpr size_t kAhead = 256;
  struct Voice {
    Start start;
    std::unique_ptr<SoundStream> stream;
    float volume = 0;  // on its way to start.volume
    float fade = 1;    // on its way to 0 for one that is to be silent, else to 1
    float lowered = 1, lowerTo = 1;
    double lowerFor = 0;
    bool isPaused = false, isStopped = false, isOver = false;
    float past[4][2] = {};  // the latest samples of the stream, between which the device's lie
    double at = 3;          // how far it has come beyond the second of them
    float ahead[kAhead][2];
    size_t next = 0, filled = 0;

    void Take();
    void AddTo(float* out, size_t count);
  };
  Voice* Find(int id);

  std::mutex mutex_;
  std::vector<std::unique_ptr<Voice>> voices_;
  Limiter limiter_;
};
