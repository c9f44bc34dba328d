#include "engine/sound/Sound.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <cmath>
#include <numbers>
#include <utility>
#include <vector>

#include "engine/data/Files.h"
#include "tests/Play.h"

namespace {

std::string Number(uint32_t value, int bytes) {
  std::string out;
  for (int i = 0; i < bytes; ++i) out += static_cast<char>(value >> 8 * i & 0xff);
  return out;
}

// A tone of 441 Hz, so loud.
std::string Wav(double seconds, double loudness = 0) {
  uint32_t size = static_cast<uint32_t>(seconds * 22050) * 2;
  std::string samples;
  for (uint32_t i = 0; i < size / 2; ++i)
    samples += Number(
        static_cast<uint16_t>(std::lround(loudness * 32'000 * std::sin(i * 0.04 * std::numbers::pi))), 2);
  return "RIFF" + Number(36 + size, 4) + "WAVEfmt " + Number(16, 4) + Number(1, 2) + Number(1, 2) +
         Number(22050, 4) + Number(44100, 4) + Number(2, 2) + Number(16, 2) + "data" + Number(size, 4) +
         samples;
}

using Names = std::vector<std::string>;

}  // namespace

TEST(Sound, ClipsTakeTheirTimeWithoutADevice) {
  EngineTest engine;
  std::string folder = App::Settings().data + "/sounds";
  Files::Write(folder + "/Short.sound", Wav(0.5));
  Files::Write(folder + "/Music.sound", Wav(1));
  Files::Write(folder + "/Broken.sound", "RIFF");
  Sound::Open(folder, false);
  SoundVoice music = Sound::Play("Music", 0.5f, true), brief = Sound::Play("Short");
  for (const char* name : {"Missing", "Broken", "../Short"})
    EXPECT_FALSE(Sound::Play(name).IsAlive()) << name;
  EXPECT_EQ(Sound::Playing(), (Names{"Music", "Short"}));
  Driver::Wait(0.3);
  brief.Pause();
  Driver::Wait(5);
  EXPECT_TRUE(brief.IsPaused());
  EXPECT_EQ(Sound::Playing(), Names{"Music"});
  Sound::ResumeAll();
  Driver::Wait(0.1);
  EXPECT_TRUE(brief.IsAlive());
  Driver::Wait(0.2);
  EXPECT_FALSE(brief.IsAlive());
  brief.Resume();
  music.Stop();
  EXPECT_EQ(Sound::Playing(), Names{});
}

// With the library's silent device, as on a machine that has no sound card; the window is left out.
TEST(Sound, PlaysThroughADevice) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  EngineTest engine;
  std::string folder = App::Settings().data + "/sounds";
  Files::Write(folder + "/Short.sound", Wav(0.05));
  Sound::Open(folder, true);
  auto fromBytes =
      std::make_shared<const SoundClip>("Packed", std::make_shared<const std::string>(Wav(0.05)));
  SoundVoice last;
  for (int i = 0; i < 60; ++i) last = Sound::Play(i % 2 ? Sound::Find("Short") : fromBytes);
  fromBytes.reset();
  last.SetVolume(0.2f);
  Sound::PauseAll();
  Sound::ResumeAll();
  for (int i = 0; i < 400 && !Sound::Playing().empty(); ++i) {
    usleep(5000);
    Driver::Wait(0.005);
  }
  EXPECT_EQ(Sound::Playing(), Names{});
  Sound::Open(folder, false);
  setenv("SDL_AUDIODRIVER", "no such driver", 1);
  Sound::Open(folder, true);
  EXPECT_TRUE(Sound::Play("Short").IsAlive());
}

namespace {

// The next moment, and the largest step and the highest point in it.
struct Moment {
  float steepest = 0, peak = 0;
  int atTheLimit = 0;
  explicit Moment(double seconds) {
    static float last = 0;
    std::vector<float> pairs(2 * static_cast<size_t>(seconds * Sound::kRate));
    Sound::Hear(pairs.data(), pairs.size() / 2);
    for (size_t i = 0; i < pairs.size(); i += 2) {
      steepest = std::max(steepest, std::abs(pairs[i] - std::exchange(last, pairs[i])));
      peak = std::max(peak, std::abs(pairs[i]));
      atTheLimit += std::abs(pairs[i]) > 0.8899f;
    }
  }
};

}  // namespace

// In a phone's page it may still be on its way.
TEST(Sound, MusicBeginsOnceItsFileIsThere) {
  EngineTest engine;
  std::string folder = App::Settings().data + "/sounds";
  for (const char* file : {"/Music.sound", "/Tap.sound"}) Files::Write(folder + file, "");
  Sound::Open(folder, false);
  Sound::Listen();
  SoundVoice music = Sound::Play("Music", 1, true);
  EXPECT_FALSE(Sound::Play("Tap").IsAlive());
  Driver::Wait(0.1);
  EXPECT_EQ(Moment(0.1).peak, 0);
  for (const char* file : {"/Music.sound", "/Tap.sound"}) Files::Write(folder + file, Wav(1, 0.5));
  Driver::Wait(0.1);
  EXPECT_GT(Moment(0.1).peak, 0.4f);
  music.Stop();
  Moment(0.1);
  EXPECT_EQ(Moment(0.1).peak, 0);
  EXPECT_TRUE(Sound::Play("Tap").IsAlive());
}

TEST(Sound, NothingCracksOrIsCutOff) {
  EngineTest engine;
  Sound::Open(App::Settings().data, false);
  Sound::Listen();
  auto tone = std::make_shared<const SoundClip>("Tone", std::make_shared<const std::string>(Wav(1, 0.5)));
  SoundVoice voice = Sound::Play(tone, 1, true);
  float steepest = Moment(1.5).steepest;  // of the wave itself, and over the seam of the loop
  // The wave is drawn a little steeper between its samples; a crack would be ten times as steep.
  EXPECT_NEAR(steepest, 0.5 * 2 * std::numbers::pi * 441 / Sound::kRate, 0.004);
  // Far below what a sudden end at the wave's height would be.
  for (auto change : {+[](SoundVoice& one) { one.SetVolume(0.2f); }, +[](SoundVoice& one) { one.Pause(); },
                      +[](SoundVoice& one) { one.Resume(); }, +[](SoundVoice& one) { one.Lower(0.3f, 0.1); },
                      +[](SoundVoice& one) { one.Stop(); }}) {
    change(voice);
    EXPECT_LT(Moment(0.03).steepest, steepest * 1.1f);
  }
  EXPECT_EQ(Moment(0.01).peak, 0) << "what was stopped is silent soon";

  // Ten at once are ten times too loud: they are held back as a whole, not cut off at the top.
  for (int i = 0; i < 10; ++i) Sound::Play(tone);
  Moment(0.05);
  Moment crowd(0.5);
  EXPECT_NEAR(crowd.peak, 0.89, 0.02);
  EXPECT_LT(crowd.atTheLimit, 0.1 * 0.5 * Sound::kRate);
  Sound::StopAll();
  Moment(0.2);

  // An octave higher it is over in half the time.
  Sound::Play(tone, 1, false, 2);
  EXPECT_GT(Moment(0.45).peak, 0.4f);
  Moment(0.1);
  EXPECT_EQ(Moment(0.1).peak, 0);
}
