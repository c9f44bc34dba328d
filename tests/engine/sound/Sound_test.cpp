#include "engine/sound/Sound.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include "engine/data/Files.h"
#include "tests/Play.h"

namespace {

std::string Number(uint32_t value, int bytes) {
  std::string out;
  for (int i = 0; i < bytes; ++i) out += static_cast<char>(value >> 8 * i & 0xff);
  return out;
}

std::string Wav(double seconds) {
  uint32_t size = static_cast<uint32_t>(seconds * 22050) * 2;
  return "RIFF" + Number(36 + size, 4) + "WAVEfmt " + Number(16, 4) + Number(1, 2) + Number(1, 2) +
         Number(22050, 4) + Number(44100, 4) + Number(2, 2) + Number(16, 2) + "data" + Number(size, 4) +
         std::string(size, '\0');
}

using Names = std::vector<std::string>;

}  // namespace

TEST(Sound, ClipsTakeTheirTimeWithoutADevice) {
  EngineTest engine;
  std::string folder = App::Settings().data + "/sounds";
  Files::Write(folder + "/Short.wav", Wav(0.5));
  Files::Write(folder + "/Music.wav", Wav(1));
  Files::Write(folder + "/Broken.wav", "RIFF");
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
  Files::Write(folder + "/Short.wav", Wav(0.05));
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
