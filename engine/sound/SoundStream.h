#pragma once

#include <cstddef>
#include <memory>
#include <string>

// The samples of a sound file, one after another: a wav file of plain samples, or an Ogg Vorbis file, which
// is unpacked as it plays.
class SoundStream {
 public:
  // None for what is damaged, or longer and larger than any sound of the game.
  static std::unique_ptr<SoundStream> Open(std::shared_ptr<const std::string> bytes);
  virtual ~SoundStream() = default;

  double rate = 0, seconds = 0;

  // Pairs of samples, left and right; fewer than asked for at the end.
  virtual size_t Read(float* out, size_t count) = 0;
  virtual void Rewind() = 0;

  static constexpr double kLongest = 180;
  static constexpr size_t kLargest = 32 << 20;
};
