/*
 * Checks that a window which takes over just the changed places looks the same as a picture drawn
 * whole. In each frame Draw puts the stage into the painter, renders it and copies the changed
 * areas; Difference then renders the same painter afresh, so Draw has to come first. Random taps
 * and new window sizes keep the game changing for 3000 frames.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/canvas/Button.h"
#include "engine/canvas/Screen.h"
#include "engine/canvas/Stage.h"
#include "engine/data/Random.h"
#include "engine/draw/Renderer.h"
#include "engine/object/World.h"
#include "tests/Play.h"
#include "tools/robot/hands/LevelRun.h"

namespace {

// What a window shows that only ever gets the changed places, beside a picture that is always drawn whole.
class TwoWindows {
 public:
  TwoWindows() { changing_.mayMake = whole_.mayMake = SIZE_MAX; }

  void Draw() {
    Stage::Draw(painter_);
    changing_.Render(painter_, kBack);
    auto width = static_cast<size_t>(changing_.width());
    // While the size stays the same the old pixels stay too, so a changed place that Changed
    // leaves out shows up in Difference.
    window_.resize(changing_.Pixels().size());
    for (const ScreenRect& area : changing_.Changed()) {
      // x1 and y1 lie just outside: an area from 10, 20 to 14, 23 counts 4 * 3 = 12 pixels.
      changed += static_cast<double>(area.x1 - area.x0) * (area.y1 - area.y0);
      for (int y = area.y0; y < area.y1; ++y)
        std::copy_n(&changing_.Pixels()[static_cast<size_t>(y) * width + static_cast<size_t>(area.x0)],
                    area.x1 - area.x0,
                    &window_[static_cast<size_t>(y) * width + static_cast<size_t>(area.x0)]);
    }
    drawn += static_cast<double>(window_.size());
  }
  // The first pixel in which they differ, or none.
  std::string Difference() {
    whole_.Forget();
    whole_.Render(painter_, kBack);
    auto [shown, right] = std::ranges::mismatch(window_, whole_.Pixels());
    if (shown == window_.end()) return "";
    // In a window 640 wide the index 1300 is column 20 of row 2.
    auto at = static_cast<int>(shown - window_.begin());
    return std::to_string(at % whole_.width()) + ", " + std::to_string(at / whole_.width());
  }
  double changed = 0, drawn = 0;

 private:
  static constexpr Color kBack{0.2f, 0.1f, 0.3f, 1};
  Painter painter_;
  SoftRenderer changing_, whole_;
  std::vector<uint32_t> window_;
};

void TapAnything() {
  auto buttons = World::FindComponents<Button>();
  // Range leaves out its upper end for whole numbers, so about one tap in three goes anywhere, and
  // all do when there is no button to choose.
  if (buttons.empty() || Random::Range(0, 3) == 0)
    return Driver::Press({Random::Range(-960.f, 960.f), Random::Range(-540.f, 540.f)});
  try {
    Driver::Tap(
        buttons[static_cast<size_t>(Random::Range(0, static_cast<int>(buttons.size())))]->node().Path());
  } catch (const DriverError&) {  // covered or disabled
  }
}

}  // namespace

// Through levels, popups and maps, with particles, masks and windows of all shapes.
TEST(Picture, WhatIsDrawnAgainLeavesNoTraceOfWhatWasThere) {
  static constexpr std::pair<int, int> kWindows[] = {{640, 360}, {844, 390}, {501, 373}};
  Play play;
  play.Run([] {
    LevelRun::Start(1, 12);
    Screen::SetSize(640, 360);
    TwoWindows windows;
    for (int frame = 0; frame < 3000; ++frame) {
      App::Step(Driver::kFrame);
      windows.Draw();
      ASSERT_EQ(windows.Difference(), "") << "frame " << frame;
      if (frame % 12 == 0) TapAnything();
      if (frame % 400 == 399) {
        auto [width, height] = kWindows[Random::Range(0, 3)];
        Screen::SetSize(width, height);
      }
    }
    // A renderer that reports all places as changed would pass the comparison, but not this.
    EXPECT_LT(windows.changed, windows.drawn / 2) << "too much is drawn again";
  });
}
