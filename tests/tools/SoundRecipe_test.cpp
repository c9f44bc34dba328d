// What the pack tool makes of recipes, and of those of the game: measured, as nobody listens to each.

#include <gtest/gtest.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <complex>
#include <filesystem>
#include <numbers>
#include <vector>

#include "engine/data/Files.h"
#include "engine/sound/SoundStream.h"
#include "tests/Play.h"

namespace fs = std::filesystem;

namespace {

// Decodes a sound file in the constructor and keeps the left channel with its measures. A file
// that can't be opened leaves everything empty and zero, so callers check left first.
struct Heard {
  std::vector<float> left;
  double rate = 0, seconds = 0;
  float peak = 0, middle = 0, seam = 0,
        steepest = 0;  // from one sample to the next; the seam from last to first

  explicit Heard(const std::string& file) {
    auto stream = SoundStream::Open(std::make_shared<const std::string>(Files::Read(file).value_or("")));
    if (!stream) return;
    rate = stream->rate, seconds = stream->seconds;
    std::vector<float> pairs(2048);
    // Read counts pairs of left and right: 2048 floats have room for 1024 of them.
    while (size_t count = stream->Read(pairs.data(), pairs.size() / 2))
      for (size_t i = 0; i < count; ++i) {
        left.push_back(pairs[2 * i]);
        peak = std::max({peak, std::abs(pairs[2 * i]), std::abs(pairs[2 * i + 1])});
      }
    double sum = 0;
    for (size_t i = 1; i < left.size(); ++i) {
      sum += left[i];
      steepest = std::max(steepest, std::abs(left[i] - left[i - 1]));
    }
    middle = static_cast<float>(sum / static_cast<double>(left.size()));
    seam = std::abs(left.front() - left.back());
  }

  // By how many hundredths of a half tone it misses a pitch: from how far the wave has turned a moment later.
  double Cents(double pitch) const {
    // Compares 0.3 seconds of the sound with a pure tone of the wanted pitch; the angle of the sum
    // is the phase between them. The window fades both ends to zero, which keeps other partials
    // from leaking in. The tone's phase runs from the start of the file, not of the excerpt, so
    // two excerpts of an exact note give the same angle.
    auto wave = [&](double from) {
      auto first = static_cast<size_t>(from * rate), count = static_cast<size_t>(0.3 * rate);
      std::complex<double> sum;
      for (size_t i = 0; i < count; ++i) {
        double window =
            1 - std::cos(2 * std::numbers::pi * static_cast<double>(i) / static_cast<double>(count));
        sum += window * left[first + i] *
               std::polar(1.0, -2 * std::numbers::pi * pitch * static_cast<double>(first + i) / rate);
      }
      return sum;
    };
    // The excerpts start 0.05 seconds apart, so the turn between them gives the error in Hz. At
    // 441 Hz instead of 440 it is 0.314 radians, thus 1 Hz or 3.9 cents. An angle is known only
    // within half a turn, so errors beyond 10 Hz wrap round. The sound must last at least 0.55
    // seconds.
    double turned = std::arg(wave(0.25) / wave(0.2)) / (2 * std::numbers::pi * 0.05);
    return 1200 * std::log2(1 + turned / pitch);
  }
};

Heard Render(const std::string& recipe) {
  std::string root = fs::temp_directory_path().string() + "/sound-" + std::to_string(getpid());
  // The pack tool is looked for beside the test's own program, whatever the working directory is.
  std::string tool = fs::read_symlink("/proc/self/exe").parent_path().string() + "/pack";
  Files::Write(root + "/content/palette.json", "{}");
  Files::Write(root + "/content/sounds/One.sound", recipe);
  EXPECT_EQ(std::system(("'" + tool + "' '" + root + "/content' '" + root + "/out/content'").c_str()), 0);
  // The constructor reads the whole file into memory, so the folder can go right after.
  Heard heard(root + "/out/content/sounds/One.sound");
  fs::remove_all(root);
  EXPECT_FALSE(heard.left.empty());
  return heard;
}

}  // namespace

TEST(SoundRecipe, EveryToneIsInTuneAndAsLoudAsAsked) {
  const std::pair<const char*, double> notes[] = {
      {"E2", 82.407}, {"C4", 261.626}, {"A4", 440}, {"F#5", 739.989}, {"D6", 1174.659}};
  for (const char* wave : {"pluck 0.3", "pluck 0.8", "sine", "square 0.3"})
    for (auto [name, pitch] : notes) {
      SCOPED_TRACE(std::string(wave) + " " + name);
      Heard heard = Render("tempo 60\nvoice\nwave " + std::string(wave) +
                           "\nring 5\nenvelope 0.001 0 1 0.1\nnotes " + name);
      // Two cents are about 0.1 Hz at E2 and 1.4 Hz at D6.
      EXPECT_NEAR(heard.Cents(pitch), 0, 2);
      EXPECT_LT(std::abs(heard.middle), 0.0005) << "it stands aside of the middle";
    }
  // A wave of 1000 Hz that fills the range from both sides has 0 LUFS, by definition of the scale.
  Heard full = Render("loudness -20\ntempo 60\nvoice\nenvelope 0.01 0 1 0.1\nnotes 997hz");
  // 20 dB below full scale is a factor of 10^(-20/20) = 0.1.
  EXPECT_NEAR(full.peak, 0.1, 0.002);
}

// Over Am near A2, the steps 1, 3 and 5 are A2, C3 and E3, and -5 is the E an octave lower. The
// sign > gives C#3, a half tone below D, the root of the chord that follows.
TEST(SoundRecipe, NotesFollowTheChords) {
  const std::pair<const char*, double> cases[] = {
      {"1", 110}, {"3", 130.813}, {"5", 164.814}, {"-5", 82.407}, {">", 138.591}};
  for (auto [step, pitch] : cases)
    EXPECT_NEAR(Render("tempo 60\nchords Am:2 D7:2\nvoice\nnear A2\nenvelope 0.001 0 1 0.1\nnotes " +
                       std::string(step))
                    .Cents(pitch),
                0, 2)
        << step;
}

// Nothing is cut off, nothing cracks where it starts again, and each kitchen has music for a while.
TEST(SoundRecipe, TheSoundsOfTheGameAreClean) {
  int count = 0, tunes = 0;
  for (const char* folder : {"/sounds", "-downloaded"})
    for (const auto& entry : fs::recursive_directory_iterator(ContentFolder() + folder)) {
      if (entry.path().extension() != ".sound") continue;
      SCOPED_TRACE(entry.path().string());
      Heard heard(entry.path());
      ASSERT_FALSE(heard.left.empty());
      EXPECT_LT(heard.peak, 0.95);
      EXPECT_GT(heard.peak, 0.02);
      EXPECT_LT(std::abs(heard.middle), 0.0005);
      std::string name = entry.path().stem();
      bool isMusic = name.starts_with("Bg_"),
           loops = isMusic || (name.starts_with("cook_") && name != "cook_burn");
      // A loop jumps from its last sample to its first, which goes unheard if the jump is small
      // beside the steps within the sound. Other sounds just have to end about where they began.
      EXPECT_LE(heard.seam, loops ? heard.steepest / 2 : 0.01) << "it cracks";
      if (isMusic) {
        EXPECT_GE(heard.seconds, 60);
      }
      ++count, tunes += isMusic;
    }
  // Without these counts the test would also pass if the folders held hardly any recipes.
  EXPECT_GT(count, 50);
  EXPECT_EQ(tunes, 13);
}
