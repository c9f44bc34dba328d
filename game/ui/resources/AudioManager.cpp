/*
 * Turns a sound's name into a playing voice, one per name. The play calls here end in Start, which
 * checks the volume, finds the clip, may swap it for a sister and keeps the voice in
 * dicAudioPlay_, where the pause and stop calls look it up. PlayFor and StopFor add a list of
 * owners per name in neededBy_, so that a shared loop ends with its last user.
 */
#include "game/ui/resources/AudioManager.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "engine/canvas/Button.h"
#include "engine/data/Log.h"
#include "game/ui/resources/AssetbundleLoader.h"

COMPONENT(AudioManager);

void AudioManager::OnCreate() {
  SingletonPersistent::OnCreate();
  // The handler is assigned, not added, so only the manager that is the instance may set it.
  if (instance.Get() == this) Button::onAnyTap = {this, &AudioManager::PlayButtonAudio};
}

// The music steps back for these.
static const std::vector<std::string> kAboveMusic{AudioConstant::Game_Win,  AudioConstant::Mini_Game_Win,
                                                  AudioConstant::Game_Lose, AudioConstant::RankUp,
                                                  AudioConstant::Combo3,    AudioConstant::Combo4,
                                                  AudioConstant::Combo5,    AudioConstant::Open_Gift};

static bool Holds(const std::vector<std::string>& names, const std::string& name) {
  return std::find(names.begin(), names.end(), name) != names.end();
}
bool AudioManager::IsMusic(const std::string& name) const { return Holds(list_music, name); }
bool AudioManager::IsAudioLoop(const std::string& name) const { return Holds(list_audio_loop, name); }

float AudioManager::VolumeOf(const std::string& name) const {
  // The square root: music that was never touched stands at a half, and one that is switched on at the whole,
  // which must not drown the kitchen.
  return IsMusic(name) ? std::sqrt(AudioConstant::GetMusicVolume()) : AudioConstant::GetSoundVolume();
}

SoundClipPtr AudioManager::FindClip(const std::string& name) const {
  auto own = dicClipGamePlay_.find(name);
  return own != dicClipGamePlay_.end() ? own->second : AssetbundleLoader::Instance().GetClip(name);
}

// Never the same twice in a row. Gives the pitch.
double AudioManager::ChooseSister(const std::string& name, SoundClipPtr& clip) {
  std::vector<SoundClipPtr> sisters{clip};
  // Numbering starts at _2 and stops at the first gap: with tap and tap_3 but no tap_2, tap stays
  // alone.
  while (SoundClipPtr next = FindClip(name + "_" + std::to_string(sisters.size() + 1)))
    sisters.push_back(next);
  int count = static_cast<int>(sisters.size());
  if (count == 1) return 1;
  int& last = lastSister_[name];
  // The index starts at 0 and moves on by 1 to count - 1, never by a full round, so it must
  // change: with three sisters 0 goes to 1 or 2, and two take turns.
  last = (last + std::uniform_int_distribution(1, count - 1)(luck_)) % count;
  clip = sisters[static_cast<size_t>(last)];
  if (IsMusic(name)) return 1;  // a tune keeps its key
  constexpr double kHalfTones = 0.6;
  return std::exp2(std::uniform_real_distribution(-kHalfTones, kHalfTones)(luck_) / 12);
}

void AudioManager::Start(const std::string& name, bool isLoop, double pitch) {
  float volume = VolumeOf(name);
  // A muted sound ends here, before its clip is looked for, and leaves neither a voice nor an
  // error.
  if (volume <= 0) return;
  SoundClipPtr clip = FindClip(name);
  if (!clip) {
    Log::Error("chua co sound " + name + " trong resource");
    return;
  }
  pitch *= ChooseSister(name, clip);
  SoundVoice& voice = dicAudioPlay_[name];
  voice.Stop();
  voice = Sound::Play(clip, volume, isLoop, pitch);
  if (!Holds(kAboveMusic, name)) return;
  // By now clip is the chosen sister, so the length passed on is that of the sound really heard.
  for (const auto& [other, music] : dicAudioPlay_)
    if (IsMusic(other)) music.Lower(0.35f, clip->Seconds());
}

void AudioManager::PlayAudio(const std::string& name) { Start(name, IsAudioLoop(name), 1); }

void AudioManager::PlayRising(const std::string& name, int inARow) {
  // Five tones that go with any chord of the music.
  static constexpr int kHalfTones[] = {0, 2, 4, 7, 9, 12};
  // One in a row keeps the plain pitch, four give 7 half tones or about 1.5 times the pitch, and
  // six or more stay at the octave.
  int step = std::clamp(inARow, 1, static_cast<int>(std::size(kHalfTones))) - 1;
  Start(name, false, std::exp2(kHalfTones[step] / 12.0));
}

void AudioManager::PlayFor(Component* owner, const std::string& name) {
  auto& owners = neededBy_[name];
  // Drops owners that are gone and this one too, so that asking twice counts once and a single
  // StopFor undoes it.
  std::erase_if(owners, [&](const Ref<Component>& one) { return !one || one.Get() == owner; });
  owners.emplace_back(owner);
  if (!dicAudioPlay_[name].IsAlive()) Start(name, true, 1);
}

void AudioManager::StopFor(Component* owner, const std::string& name) {
  auto& owners = neededBy_[name];
  std::erase_if(owners, [&](const Ref<Component>& one) { return !one || one.Get() == owner; });
  // With two pans frying, the first StopFor leaves one owner and the sound goes on; the second
  // empties the list and stops it.
  if (owners.empty()) StopSingleAudio(name);
}

void AudioManager::StopAll() {
  for (const auto& [name, voice] : dicAudioPlay_) voice.Stop();
  dicAudioPlay_.clear();
  neededBy_.clear();
  ResetMusicMap();  // a map that is loaded anew has to begin it
}

void AudioManager::PauseAll() {
  for (const auto& [name, voice] : dicAudioPlay_) voice.Pause();
}

void AudioManager::UnPauseAll() {
  for (const auto& [name, voice] : dicAudioPlay_) {
    // Read anew, since the setting may have changed during the pause.
    voice.SetVolume(VolumeOf(name));
    voice.Resume();
  }
}

void AudioManager::CacheAudioGameplay(const std::vector<SoundClipPtr>& clips) {
  for (const SoundClipPtr& clip : clips) dicClipGamePlay_[clip->name] = clip;
}
