#pragma once

#include <string>
#include <vector>

#include "engine/object/Singleton.h"
#include "game/core/AudioConstant.h"

// Plays sounds and music by name. A restaurant's own clip wins over a common one of the same name.
class AudioManager : public SingletonPersistent<AudioManager> {
 public:
  std::vector<std::string> list_audio_loop;  // clips that repeat
  std::vector<std::string> list_music;       // clips that follow the music volume

  void PlayAudio(const std::string& name);
  void PlayButtonAudio() { PlayAudio(AudioConstant::Sound_Button); }
  void PlaySoundBubble() { PlayAudio(AudioConstant::Bubble_Food); }
  void StopAll();
  void PauseAll();
  void UnPauseAll();
  void PauseSingleAudio(const std::string& name);
  void UnPauseSingleAudio(const std::string& name);
  void StopSingleAudio(const std::string& name);

  void PlayMusicMap();
  void PlayMusicDeco() { PlayAudio(AudioConstant::Bg_Map); }
  void ResetMusicMap();
  void SetPreviousHotelPlayMapToDefault();
  void ClearCacheAudioGameplay();

  bool IsMusic(const std::string& name) const;
  bool IsAudioLoop(const std::string& name) const;

  FIELDS(AudioManager, list_audio_loop, list_music)
};
