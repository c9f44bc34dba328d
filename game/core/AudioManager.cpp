#include "game/core/AudioManager.h"

#include <algorithm>

#include "engine/canvas/Button.h"
#include "engine/data/Log.h"
#include "game/core/AssetbundleLoader.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/ResourceManager.h"

COMPONENT(AudioManager);

void AudioManager::OnCreate() {
  SingletonPersistent::OnCreate();
  if (instance.Get() == this) Button::onAnyTap = {this, &AudioManager::PlayButtonAudio};
}

static bool Holds(const std::vector<std::string>& names, const std::string& name) {
  return std::find(names.begin(), names.end(), name) != names.end();
}
bool AudioManager::IsMusic(const std::string& name) const { return Holds(list_music, name); }
bool AudioManager::IsAudioLoop(const std::string& name) const { return Holds(list_audio_loop, name); }

float AudioManager::VolumeOf(const std::string& name) const {
  return IsMusic(name) ? AudioConstant::GetMusicVolume() : AudioConstant::GetSoundVolume();
}

void AudioManager::PlayAudio(const std::string& name) {
  float volume = VolumeOf(name);
  if (volume <= 0) return;
  auto own = dicClipGamePlay.find(name);
  SoundClipPtr clip =
      own != dicClipGamePlay.end() ? own->second : AssetbundleLoader::Instance().GetClip(name);
  if (!clip) {
    Log::Error("chua co sound " + name + " trong resource");
    return;
  }
  SoundVoice& voice = dicAudioPlay[name];
  voice.Stop();
  voice = Sound::Play(clip, volume, IsAudioLoop(name));
}

void AudioManager::StopAll() {
  for (const auto& [name, voice] : dicAudioPlay) voice.Stop();
  dicAudioPlay.clear();
}

void AudioManager::PauseAll() {
  for (const auto& [name, voice] : dicAudioPlay) voice.Pause();
}

void AudioManager::UnPauseAll() {
  for (const auto& [name, voice] : dicAudioPlay) {
    voice.SetVolume(VolumeOf(name));
    voice.Resume();
  }
}

void AudioManager::CacheAudioGameplay(const std::vector<SoundClipPtr>& clips) {
  for (const SoundClipPtr& clip : clips) dicClipGamePlay[clip->name] = clip;
}

void AudioManager::PlayMusicMap() {
  if (int current = GamePlay::GamePlayManager::currentRes; previousHotel != current) {
    ClearCacheAudioGameplay();
    GamePlay::ResourceManager::Instance().LoadAudioGameplay();
    previousHotel = current;
  }
  bool isDefault = !dicClipGamePlay.contains(AudioConstant::Bg_Map);
  if (!isDefault || !isPlayMusicMapDefault || firstTimePlay) {
    StopAll();
    PlayAudio(AudioConstant::Bg_Map);
    firstTimePlay = false;
  }
  isPlayMusicMapDefault = isDefault;
}
