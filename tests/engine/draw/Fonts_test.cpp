/*
 * Checks how texts are measured, broken into lines and drawn, mostly by comparing sizes and pixels
 * of the same text under different conditions. Measure and Draw have to agree on line breaks, and
 * a drawing must not depend on what was drawn before it. The last test swaps the content folder
 * for one with a damaged font, which has to be in place before the engine starts.
 */
#include "engine/draw/Fonts.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/data/DamagedFile.h"
#include "engine/data/Files.h"
#include "tests/Play.h"

// What is measured decides how high a bubble is, and a popup draws its words small before it has grown.
TEST(Fonts, WordsStayInTheirLinesAtEverySize) {
  EngineTest engine;
  TextLook look;
  std::string text = "So this will be your next restaurant... There is a lot to do!";
  // 100 widths, from 200 to 893, so that the breaks fall in many places.
  for (float width = 200; width < 900; width += 7) {
    float height = Fonts::Measure(look, text, width).y;
    // A line more or less would change the height by about a whole line, while rounding stays
    // below the half of the font size that is allowed.
    for (float zoom : {0.33f, 0.44f, 0.667f, 1.f})
      EXPECT_NEAR(Fonts::Draw(look, text, width, {}, zoom)->size.y, height, look.size / 2)
          << width << " at " << zoom;
  }
}

TEST(Fonts, NarrowLinesLeaveTheLastOneWhole) {
  EngineTest engine;
  TextLook usual, narrow;
  narrow.lineSpacing = 0.5f;
  // A width of 0 sets no limit, so lines end at the line breaks in the text alone. The spacing
  // counts between lines and must not cut off the only one.
  EXPECT_EQ(Fonts::Measure(narrow, "gypsy", 0).y, Fonts::Measure(usual, "gypsy", 0).y);
  EXPECT_LT(Fonts::Measure(narrow, "gypsy\ngypsy", 0).y, Fonts::Measure(usual, "gypsy\ngypsy", 0).y);
}

TEST(Fonts, NoWordStandsAloneInTheLastLine) {
  EngineTest engine;
  std::string text = "New: cold cola! One tap serves it.";
  // Five less than the whole width forces a second line. Filling the first line as far as possible
  // would leave it nearly as wide as the whole; staying below 0.62 of that means the words were
  // shared out between both.
  Vec2 whole = Fonts::Measure({}, text, 0), broken = Fonts::Measure({}, text, whole.x - 5);
  EXPECT_FLOAT_EQ(broken.y, 2 * whole.y);
  EXPECT_LT(broken.x, 0.62f * whole.x);
}

// Fonts are opened for a few sizes only, and then used for others.
TEST(Fonts, LookTheSameAfterManyOtherSizes) {
  EngineTest engine;
  auto draw = [](const std::string& text, float size) {
    // Without this the second drawing at size 30 could be the first one handed out again, and the
    // comparison would prove nothing.
    Fonts::Clear();
    auto pixels = Fonts::Draw({.size = size}, text, 0, {}, 1)->texture->Pixels();
    return std::vector<uint32_t>(pixels.begin(), pixels.end());
  };
  for (std::string text : {"Menu", "سلمى", "שלום"}) {
    auto first = draw(text, 30);
    // Steps of 3 from 20 pass 29 and 32, so size 30 itself is not among the others.
    for (float size = 20; size < 60; size += 3) draw(text, size);
    EXPECT_EQ(draw(text, 30), first) << text;
  }
}

TEST(Fonts, TheNextOneTakesThePlaceOfADamagedOne) {
  namespace fs = std::filesystem;
  Play play;
  fs::path content = play.settings.data + "-content";
  fs::create_directories(content / "fonts");
  for (const auto& font : fs::directory_iterator(play.settings.content + "/fonts"))
    if (font.path().filename() != "Quicksand-Bold.ttf")
      fs::create_symlink(fs::absolute(font.path()), content / "fonts" / font.path().filename());
  Files::Write(content / "fonts" / "Quicksand-Bold.ttf", "this is no font");
  play.settings.content = content;
  play.RunEngine([] {
    bool isTold = false;
    // Set before anything is drawn, so that the discovery of the damaged font is not missed.
    DamagedFile::onFound = [&] { isTold = true; };
    EXPECT_GT(Fonts::Draw({}, "Hello", 0, {}, 1)->size.x, 50);
    EXPECT_TRUE(isTold);
  });
  fs::remove_all(content);
}
