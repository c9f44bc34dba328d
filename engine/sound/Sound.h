#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// A recorded sound. Its samples are read when it is first played.
class SoundClip {
 public:
  SoundClip(std::string name, std::string file);                        // a wav file
  SoundClip(std::string name, std::shared_ptr<const std::string> wav);  // a wav file's bytes
  ~SoundClip();

  const std::string name;
  double Seconds() const;  // 0 for a damaged file

 private:
  friend class Sound;
  struct Samples;
  std::unique_ptr<Samples> samples_;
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
  bool IsAlive() const;                // playing or paused
  bool IsPaused() const;

 private:
  friend class Sound;
  explicit SoundVoice(int id) : id_(id) {}
  int id_ = 0;
};

// Plays clips. Without a window, or without a sound card, nothing is heard but everything else is the same:
// clips take their time by the game's real clock.
class Sound {
 public:
  // The clip of that name among those packed with the game, or none.
  static SoundClipPtr Find(const std::string& name);

  static SoundVoice Play(const SoundClipPtr& clip, float volume = 1, bool loop = false);
  static SoundVoice Play(const std::string& name, float volume = 1, bool loop = false) {
    return Play(Find(name), volume, loop);
  }
  static void StopAll();
  static void PauseAll();
  static void ResumeAll();

  // Names of the clips that play now and are not paused, oldest first.
  static std::vector<std::string> Playing();

  // The program's side.
  static void Open(const std::string& folder, bool withDevice);
  static void Step();
  static void Close();
};
