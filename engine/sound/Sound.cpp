/*
 * Keeps two accounts of what plays, joined by id: the list here, which goes by the real clock, and
 * the mixer, which makes the samples. Open lists the clips, Play enters a voice in both, Step
 * starts awaited loops and drops ended voices, and Close undoes it all. The list has no lock, so
 * the device's thread must not touch it: its callback reaches only the mixer, which locks for
 * itself.
 */
#include "engine/sound/Sound.h"

#include <SDL.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <optional>
#include <utility>

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/sound/Mixer.h"
#include "engine/time/Time.h"

namespace {

struct Voice {
  int id;
  SoundClipPtr clip;
  bool loop, paused;
  double ends;                          // by the real clock; once paused, what is left
  std::optional<Mixer::Start> awaited;  // begins once its clip is there
};

std::map<std::string, SoundClipPtr> clips;
std::vector<Voice> voices;
// Raised before use, so the first id is 1 and the 0 of a default SoundVoice finds nothing.
int lastId = 0;
Mixer mixer;
SDL_AudioDeviceID device = 0;
// While isHeard is false, voices are only timed and the mixer gets none of them.
bool isHeard = false, awaitsDevice = false;

Voice* Find(int id) {
  auto found = std::find_if(voices.begin(), voices.end(), [&](const Voice& voice) { return voice.id == id; });
  return found == voices.end() ? nullptr : &*found;
}

// Finding a sound card takes as long as the first picture, so it waits for the first sound.
void OpenDevice() {
  SDL_AudioSpec wanted{};
  wanted.freq = Sound::kRate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = Sound::blockSize;
  wanted.callback = [](void*, Uint8* out, int size) {
    // SDL counts bytes and a pair takes 8 of them: 4096 bytes are 512 pairs.
    Sound::Hear(reinterpret_cast<float*>(out), static_cast<size_t>(size) / (2 * sizeof(float)));
  };
  // The last 0 allows no deviation from the wanted format, so SDL converts if it has to and the
  // callback can rely on stereo floats.
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  if (device == 0) {
    Log::Warning("no sound can be heard: " + std::string(SDL_GetError()));
    return;
  }
  // SDL opens a device paused; the callback runs only from here on.
  SDL_PauseAudioDevice(device, 0);
  isHeard = true;
}

}  // namespace

SoundClip::SoundClip(std::string name, std::string file) : name(std::move(name)), file_(std::move(file)) {}
SoundClip::SoundClip(std::string name, std::shared_ptr<const std::string> bytes)
    : name(std::move(name)), bytes_(std::move(bytes)) {}

// The length is worked out once and kept. An empty file leaves it at -1, so that the next call
// reads the file again, while a damaged one gets 0 for good and is logged a single time.
double SoundClip::Seconds() const {
  if (seconds_ >= 0) return seconds_;
  std::error_code error;
  // If the size cannot be had or is above kLargest, bytes_ stays null, Open below gives no stream,
  // and the clip counts as damaged.
  if (!bytes_ && std::filesystem::file_size(file_, error) <= SoundStream::kLargest && !error)
    bytes_ = std::make_shared<const std::string>(Files::Read(file_).value_or(""));
  if (bytes_ && bytes_->empty()) {
    bytes_ = nullptr;  // a phone's page is still fetching it
    return 0;
  }
  auto stream = SoundStream::Open(bytes_);
  seconds_ = stream ? stream->seconds : 0;
  if (!stream) Log::Error("sound cannot be read: " + name);
  return seconds_;
}

// The voice leaves the list at once, so IsAlive is false while the mixer is still fading it out.
void SoundVoice::Stop() const {
  Voice* voice = Find(id_);
  if (!voice) return;
  mixer.Stop(id_);
  voices.erase(voices.begin() + (voice - voices.data()));
}

void SoundVoice::Pause() const {
  Voice* voice = Find(id_);
  if (!voice || voice->paused) return;
  voice->paused = true;
  // Turns an end time into a remainder, and Resume turns it back: paused at 97 with its end at
  // 100, 3 remain; resumed at 200, it ends at 203.
  voice->ends -= Time::RealNow();
  mixer.Pause(id_, true);
}

void SoundVoice::Resume() const {
  Voice* voice = Find(id_);
  if (!voice || !voice->paused) return;
  voice->paused = false;
  voice->ends += Time::RealNow();
  mixer.Pause(id_, false);
}

void SoundVoice::SetVolume(float volume) const {
  volume = std::clamp(volume, 0.f, 1.f);
  // An awaited loop is not in the mixer yet, so its volume has to wait with it.
  if (Voice* voice = Find(id_); voice && voice->awaited) voice->awaited->volume = volume;
  mixer.SetVolume(id_, volume);
}
void SoundVoice::Lower(float to, double seconds) const { mixer.Lower(id_, to, seconds); }

bool SoundVoice::IsAlive() const { return Find(id_) != nullptr; }
bool SoundVoice::IsPaused() const {
  Voice* voice = Find(id_);
  return voice && voice->paused;
}

SoundClipPtr Sound::Find(const std::string& name) {
  auto found = clips.find(name);
  return found == clips.end() ? nullptr : found->second;
}

SoundVoice Sound::Play(const SoundClipPtr& clip, float volume, bool loop, double pitch) {
  if (!clip || pitch <= 0) return {};
  double seconds = clip->Seconds();
  // A length still below 0 after Seconds() means an empty file. A loop may wait for it; a sound
  // that plays once is dropped, as it would come too late.
  bool isAwaited = loop && clip->seconds_ < 0;
  if (seconds <= 0 && !isAwaited) return {};
  // Must come before isHeard is looked at below, or the sound that opens the device would itself
  // be silent. The flag is cleared even if opening fails, so it is tried once for each Open.
  if (std::exchange(awaitsDevice, false)) OpenDevice();
  // A higher pitch ends sooner: 6 seconds at pitch 2 take 3.
  voices.push_back({++lastId, clip, loop, false, Time::RealNow() + seconds / pitch, {}});
  Mixer::Start start{lastId, std::clamp(volume, 0.f, 1.f), pitch, loop};
  if (isAwaited)
    voices.back().awaited = start;
  else if (isHeard)
    mixer.Play(SoundStream::Open(clip->bytes_), start);
  return SoundVoice(lastId);
}

void Sound::StopAll() {
  // SoundVoice::Stop would erase from the list under this loop. Pause and Resume leave its size
  // alone, so the two loops below may use them.
  for (const Voice& voice : voices) mixer.Stop(voice.id);
  voices.clear();
}
void Sound::PauseAll() {
  for (const Voice& voice : voices) SoundVoice(voice.id).Pause();
}
void Sound::ResumeAll() {
  for (const Voice& voice : voices) SoundVoice(voice.id).Resume();
}

std::vector<std::string> Sound::Playing() {
  std::vector<std::string> names;
  for (const auto& voice : voices)
    if (!voice.paused) names.push_back(voice.clip->name);
  return names;
}

void Sound::Listen() { isHeard = true; }
void Sound::Hear(float* out, size_t count) { mixer.Mix(out, count); }

void Sound::Open(const std::string& soundFolder, bool withDevice) {
  Close();
  std::error_code error;  // without the folder there are no sounds
  // With the error code, a folder that cannot be opened gives an empty range instead of an
  // exception. The files are only listed here, not read.
  for (const auto& entry : std::filesystem::directory_iterator(soundFolder, error)) {
    std::string name = entry.path().stem().string();
    if (entry.path().extension() == ".sound")
      clips.emplace(name, std::make_shared<const SoundClip>(name, entry.path().string()));
  }
  awaitsDevice = withDevice;
}

void Sound::Step() {
  for (Voice& voice : voices) {
    if (!voice.awaited || voice.clip->Seconds() <= 0) continue;
    if (isHeard) mixer.Play(SoundStream::Open(voice.clip->bytes_), *voice.awaited);
    // The mixer starts a voice unpaused, so a pause made during the wait is handed over after
    // Play.
    mixer.Pause(voice.id, voice.paused);
    voice.awaited.reset();
  }
  // What is heard ends a little later than the clock says.
  std::erase_if(voices, [](const Voice& voice) {
    // Loops and paused voices have no end by the clock. The others must be past their time and
    // gone from the mixer; where nothing is heard the mixer has none, and the clock alone decides.
    if (voice.loop || voice.paused || voice.ends > Time::RealNow()) return false;
    return !mixer.IsPlaying(voice.id);
  });
}

void Sound::Close() {
  // The order matters: the voices are told to fade while the callback still runs, then the device
  // is closed, and only then is the mixer cleared, which cuts off whatever is left without a fade.
  StopAll();
  clips.clear();
  isHeard = awaitsDevice = false;
  if (device != 0) {
    SDL_Delay(30);  // until the last sounds have faded
    SDL_CloseAudioDevice(std::exchange(device, 0));
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }
  mixer.Clear();
}
