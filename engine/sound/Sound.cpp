#include "engine/sound/Sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <map>
#include <utility>

#include "engine/data/Files.h"
#include "engine/data/Log.h"
#include "engine/time/Time.h"

namespace {

struct Voice {
  int id;
  SoundClipPtr clip;
  float volume;
  bool loop, paused;
  double ends;       // by the real clock; once paused, what is left
  int channel = -1;  // of the device
};

std::string folder;
std::map<std::string, SoundClipPtr> clips;
std::vector<Voice> voices;
int lastId = 0;
bool hasDevice = false;

constexpr int kChannels = 48;

Voice* Find(int id) {
  auto found = std::find_if(voices.begin(), voices.end(), [&](const Voice& voice) { return voice.id == id; });
  return found == voices.end() ? nullptr : &*found;
}

int DeviceVolume(float volume) {
  return static_cast<int>(std::clamp(volume, 0.f, 1.f) * MIX_MAX_VOLUME + 0.5f);
}

uint32_t Number(const std::string& bytes, size_t at, int count) {
  uint32_t number = 0;
  for (int i = 0; i < count && at + static_cast<size_t>(i) < bytes.size(); ++i)
    number |= static_cast<uint32_t>(static_cast<unsigned char>(bytes[at + static_cast<size_t>(i)])) << 8 * i;
  return number;
}

// From the header of a wav file of that size, without its samples. Only plain samples are played, and no
// more of them than fit into memory at the device's pace.
double LengthOf(const std::string& head, uint64_t size) {
  constexpr double kLongest = 180;
  constexpr uint64_t kLargest = 32 << 20;
  constexpr uint32_t kPlain = 1;
  double bytesASecond = 0;
  if (!head.starts_with("RIFF")) return 0;
  for (uint64_t at = 12, part; at + 8 <= head.size(); at += 8 + part) {
    part = Number(head, at + 4, 4);
    if (part > size - at - 8) return 0;
    if (head.compare(at, 4, "fmt ") == 0 && Number(head, at + 8, 2) == kPlain)
      bytesASecond =
          double(Number(head, at + 12, 4)) * Number(head, at + 10, 2) * Number(head, at + 22, 2) / 8;
    if (head.compare(at, 4, "data") != 0) continue;
    double seconds = bytesASecond > 0 ? double(part) / bytesASecond : 0;
    return seconds <= kLongest && part <= kLargest ? seconds : 0;
  }
  return 0;
}

double LengthOf(const std::string& path) {
  std::string head(256, '\0');
  FILE* file = std::fopen(path.c_str(), "rb");
  head.resize(file ? std::fread(head.data(), 1, head.size(), file) : 0);
  if (file) std::fclose(file);
  std::error_code error;
  return LengthOf(head, head.empty() ? 0 : std::filesystem::file_size(path, error));
}

}  // namespace

struct SoundClip::Samples {
  std::string file;
  std::shared_ptr<const std::string> wav;
  double seconds = 0;
  Mix_Chunk* chunk = nullptr;

  Mix_Chunk* Get() {
    if (!chunk && (wav || !file.empty())) {
      chunk = Mix_LoadWAV_RW(wav ? SDL_RWFromConstMem(wav->data(), static_cast<int>(wav->size()))
                                 : SDL_RWFromFile(file.c_str(), "rb"),
                             1);
      if (!chunk) Log::Error("sound cannot be read: " + std::string(Mix_GetError()));
      wav.reset();
      file.clear();
    }
    return chunk;
  }
};

SoundClip::SoundClip(std::string name, std::string file)
    : name(std::move(name)), samples_(new Samples{file, nullptr, LengthOf(file)}) {}
SoundClip::SoundClip(std::string name, std::shared_ptr<const std::string> wav)
    : name(std::move(name)), samples_(new Samples{"", wav, LengthOf(*wav, wav->size())}) {}
SoundClip::~SoundClip() {
  if (samples_->chunk) Mix_FreeChunk(samples_->chunk);
}
double SoundClip::Seconds() const { return samples_->seconds; }

void SoundVoice::Stop() const {
  Voice* voice = Find(id_);
  if (!voice) return;
  if (voice->channel >= 0) Mix_HaltChannel(voice->channel);
  voices.erase(voices.begin() + (voice - voices.data()));
}

void SoundVoice::Pause() const {
  Voice* voice = Find(id_);
  if (!voice || voice->paused) return;
  voice->paused = true;
  voice->ends -= Time::RealNow();
  if (voice->channel >= 0) Mix_Pause(voice->channel);
}

void SoundVoice::Resume() const {
  Voice* voice = Find(id_);
  if (!voice || !voice->paused) return;
  voice->paused = false;
  voice->ends += Time::RealNow();
  if (voice->channel >= 0) Mix_Resume(voice->channel);
}

void SoundVoice::SetVolume(float volume) const {
  Voice* voice = Find(id_);
  if (!voice) return;
  voice->volume = volume;
  if (voice->channel >= 0) Mix_Volume(voice->channel, DeviceVolume(volume));
}

bool SoundVoice::IsAlive() const { return Find(id_) != nullptr; }
bool SoundVoice::IsPaused() const {
  Voice* voice = Find(id_);
  return voice && voice->paused;
}

SoundClipPtr Sound::Find(const std::string& name) {
  auto found = clips.find(name);
  if (found != clips.end()) return found->second;
  auto path = Files::Inside(folder, name + ".wav");
  SoundClipPtr clip = path && Files::Exists(*path) ? std::make_shared<const SoundClip>(name, *path) : nullptr;
  return clips.emplace(name, clip).first->second;
}

SoundVoice Sound::Play(const SoundClipPtr& clip, float volume, bool loop) {
  if (!clip || clip->Seconds() <= 0) return {};
  Voice voice{++lastId, clip, volume, loop, false, Time::RealNow() + clip->Seconds()};
  if (hasDevice) {
    if (Mix_Chunk* chunk = clip->samples_->Get()) {
      // With every channel taken the clip is not heard, and nothing else changes.
      voice.channel = Mix_PlayChannel(-1, chunk, loop ? -1 : 0);
      if (voice.channel >= 0) Mix_Volume(voice.channel, DeviceVolume(volume));
    }
  }
  voices.push_back(std::move(voice));
  return SoundVoice(lastId);
}

void Sound::StopAll() {
  if (hasDevice) Mix_HaltChannel(-1);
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

void Sound::Open(const std::string& soundFolder, bool withDevice) {
  Close();
  folder = soundFolder;
  if (!withDevice) return;
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 || Mix_OpenAudio(44100, MIX_DEFAULT_FORMAT, 2, 1024) != 0) {
    Log::Warning("no sound can be heard: " + std::string(SDL_GetError()));
    return;
  }
  Mix_AllocateChannels(kChannels);
  hasDevice = true;
}

void Sound::Step() {
  // A channel is freed a little later than the clock says, so the device has the last word on what it still
  // plays.
  std::erase_if(voices, [](const Voice& voice) {
    if (voice.loop || voice.paused || voice.ends > Time::RealNow()) return false;
    return voice.channel < 0 || !Mix_Playing(voice.channel);
  });
}

void Sound::Close() {
  StopAll();
  clips.clear();
  if (!std::exchange(hasDevice, false)) return;
  Mix_CloseAudio();
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}
