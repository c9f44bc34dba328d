#pragma once

#include <map>
#include <random>
#include <string>
#include <vector>

#include "engine/object/Singleton.h"
#include "engine/sound/Sound.h"
#include "game/core/device/AudioConstant.h"

class Component;

// Plays sounds and music by name; a name that plays already starts anew. A restaurant's own clip wins over a
// common one of the same name. Of a clip that has sisters ("tap", "tap_2", "tap_3") one is heard at random,
// a little higher or lower each time.
class AudioManager : public SingletonPersistent<AudioManager> {
 public:
  std::vector<std::string> list_audio_loop;  // clips that repeat
  std::vector<std::string> list_music;       // clips that follow the music volume

  void OnCreate() override;

  void PlayAudio(const std::string& name);
  void PlayButtonAudio() { PlayAudio(AudioConstant::Sound_Button); }
  void PlaySoundBubble() { PlayAudio(AudioConstant::Bubble_Food); }
  // Something has gone well for the first time or once more in a row: each is heard a step higher.
  void PlayRising(const std::string& name, int inARow);
  void PlayServed(int inARow) { PlayRising(AudioConstant::ServeDish, inARow); }
  // Goes round and round for as long as somebody needs it: one pan may be done while another still fries.
  void PlayFor(Component* owner, const std::string& name);
  void StopFor(Component* owner, const std::string& name);
  void StopAll();
  void PauseAll();
  void UnPauseAll();
  void PauseSingleAudio(const std::string& name) { dicAudioPlay_[name].Pause(); }
  void UnPauseSingleAudio(const std::string& name) { dicAudioPlay_[name].Resume(); }
  void StopSingleAudio(const std::string& name) { dicAudioPlay_[name].Stop(); }

  // The common map music plays on when the player comes back; a restaurant's own starts again.
  void PlayMusicMap();  // written in gameplay/ResourceManager.cpp
  void PlayMusicDeco() { PlayAudio(AudioConstant::Bg_Map); }
  void ResetMusicMap() { isPlayMusicMapDefault_ = false; }
  void SetPreviousHotelPlayMapToDefault() { previousHotel_ = -1; }

  void CacheAudioGameplay(const std::vector<SoundClipPtr>& clips);
  void ClearCacheAudioGameplay() { dicClipGamePlay_.clear(); }

  bool IsMusic(const std::string& name) const;
  bool IsAudioLoop(const std::string& name) const;

  FIELDS(AudioManager, list_audio_loop, list_music)

 private:
  float VolumeOf(const std::string& name) const;
  SoundClipPtr FindClip(const std::string& name) const;
  void Start(const std::string& name, bool isLoop, double pitch);
  double ChooseSister(const std::string& name, SoundClipPtr& clip);

  std::map<std::string, SoundVoice> dicAudioPlay_;
  std::map<std::string, SoundClipPtr> dicClipGamePlay_;
  std::map<std::string, std::vector<Ref<Component>>> neededBy_;
  std::minstd_rand luck_;  // its own: what is heard must not change how the game goes
  std::map<std::string, int> lastSister_;
  bool isPlayMusicMapDefault_ = true;
  bool firstTimePlay_ = true;  // no map music yet in this run
  int previousHotel_ = -1;     // whose clips are kept
};
