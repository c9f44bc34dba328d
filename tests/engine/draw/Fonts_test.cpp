#include "engine/draw/Fonts.h"

#include <gtest/gtest.h>

#include "tests/Play.h"

// What is measured decides how high a bubble is, and a popup draws its words small before it has grown.
TEST(Fonts, WordsStayInTheirLinesAtEverySize) {
  EngineTest engine;
  TextLook look;
  std::string text = "So this will be your next restaurant... There is a lot to do!";
  for (float width = 200; width < 900; width += 7) {
    float height = Fonts::Measure(look, text, width).y;
    for (float zoom : {0.33f, 0.44f, 0.667f, 1.f})
      EXPECT_NEAR(Fonts::Draw(look, text, width, {}, zoom)->size.y, height, look.size / 2)
          << width << " at " << zoom;
  }
}
