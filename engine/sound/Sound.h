#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// A recorded sound, as the pack tool writes it. Its file is read when it is first asked for.
class SoundClip {
 public:
  SoundClip(std::string name, std::string file);
  SoundClip(std::string name, std::shared_ptr<const std::string> bytes);  // of such a file

  const std::string name;
  double Seconds() const;  // 0 for a damaged file, and for one that is still empty

 private:
  friend class Sound;
  const std::string file_;
  mutable std::shared_ptr<const std::string> bytes_;
  mutable double seconds_ = -1;  // not known yet
};
using SoundClipPtr = std::shared_ptr<const SoundClip>;

// One playing of a clip. Copies name the same one; after its end every call is ignored.
class SoundVoice {
 public:
  SoundVoice() = default;
  void Stop() const;
  void Pause() const;
  void Resume() const;
  void SetVolume(float volume) const;  // 0..1
  // Steps back behind something else for so long: to 0.3 of its loudness, say.
  void Lower(float to, double seconds) const;
  bool IsAlive() const;  // playing or paused
  bool IsPaused() const;

 private:
  friend class Sound;
  explicit SoundVoice(int id) : id_(id) {}
  int id_ = 0;
};

// Plays clips. What stops fades out in some milliseconds, and what is too loud together is held back. Without
// a window, or without a sound card, nothing is heard but everything else is the same: clips take their time
// by the game's real clock.
class Sound {
 public:
  // The clip of that name among those packed with the game, or none.
  static SoundClipPtr Find(const std::string& name);

  // A pitch of 2 is an octave higher. Of a file that is still empty a loop begins once it is whole.
  static SoundVoice Play(const SoundClipPtr& clip, float volume = 1, bool loop = false, double pitch = 1);
  static SoundVoice Play(const std::string& name, float volume = 1, bool loop = false) {
    return Play(Find(name), volume, loop);
  }
  static void StopAll();
  static void PauseAll();
  static void ResumeAll();

  // Names of the clips that play now and are not paused, oldest first.
  static std::vector<std::string> Playing();

  // In place of a device: from Listen on, Hear gives the next pairs of samples, left and right, at kRate.
  static void Listen();
  static void Hear(float* out, size_t count);
  static constexpr int kRate = 44'100;
  // How many pairs the device takes at a time: a small block is heard sooner, a large one breaks up less.
  static inline uint16_t blockSize = 512;

  // The program's side.
  static void Open(const std::string& folder, bool withDevice);
  static void Step();
  static void Close();
};
