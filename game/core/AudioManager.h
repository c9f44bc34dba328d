#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/object/Singleton.h"
#include "engine/sound/Sound.h"
#include "game/core/AudioConstant.h"

// Plays sounds and music by name; a name that plays already starts anew. A restaurant's own clip wins over a
// common one of the same name.
class AudioManager : public SingletonPersistent<AudioManager> {
 public:
  std::vector<std::string> list_audio_loop;  // clips that repeat
  std::vector<std::string> list_music;       // clips that follow the music volume

  void OnCreate() override;

  void PlayAudio(const std::string& name);
  void PlayButtonAudio() { PlayAudio(AudioConstant::Sound_Button); }
  void PlaySoundBubble() { PlayAudio(AudioConstant::Bubble_Food); }
  void StopAll();
  void PauseAll();
  void UnPauseAll();
  void PauseSingleAudio(const std::string& name) { dicAudioPlay[name].Pause(); }
  void UnPauseSingleAudio(const std::string& name) { dicAudioPlay[name].Resume(); }
  void StopSingleAudio(const std::string& name) { dicAudioPlay[name].Stop(); }

  // The common map music plays on when the player comes back; a restaurant's own starts again.
  void PlayMusicMap();
  void PlayMusicDeco() { PlayAudio(AudioConstant::Bg_Map); }
  void ResetMusicMap() { isPlayMusicMapDefault = false; }
  void SetPreviousHotelPlayMapToDefault() { previousHotel = -1; }

  void CacheAudioGameplay(const std::vector<SoundClipPtr>& clips);
  void ClearCacheAudioGameplay() { dicClipGamePlay.clear(); }

  bool IsMusic(const std::string& name) const;
  bool IsAudioLoop(const std::string& name) const;

  FIELDS(AudioManager, list_audio_loop, list_music)

 private:
  float VolumeOf(const std::string& name) const;

  std::map<std::string, SoundVoice> dicAudioPlay;
  std::map<std::string, SoundClipPtr> dicClipGamePlay;
  bool isPlayMusicMapDefault = true;
  bool firstTimePlay = true;  // no map music yet in this run
  int previousHotel = -1;     // whose clips are kept
};
