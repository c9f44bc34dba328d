/*
 * Tests the dark overlay of the lessons, which has a hole over the target, and the speaker with
 * his bubble. Each test hands UIFocusHelper a model whose callbacks write one letter apiece,
 * presses in the hole or beside it, and compares the letters. Time decides much of it: whether two
 * taps are one double tap, whether a press was held, whether a bubble still moves and whether a
 * delayed hole is open yet.
 */
#include <gtest/gtest.h>

#include "engine/app/Driver.h"
#include "engine/canvas/Input.h"
#include "engine/canvas/Stage.h"
#include "game/ui/lessons/TutorialManager.h"
#include "game/ui/lessons/UIFocusHelper.h"
#include "tests/game/Player.h"

namespace {

// Measured from the middle of the canvas, where {0, 0} lies. The second point is well outside a
// hole of size 100 around the first.
constexpr Vec2 kHole{400, 100}, kBeside{-600, -300};  // on the canvas

// A hole at kHole that writes down what happens to it.
struct Overlay {
  // One letter for each call, in order: b for a tap beside the hole, 1 for a single tap, 2 for a
  // double tap, h for a finished hold.
  std::string heard;

  // The callbacks keep a pointer to this Overlay, so it has to outlive the models made from it.
  // The centre is wanted in world space, hence the matrix.
  FocusModel Hole() {
    return {.type = UIFocusType::Circle1,
            .center = UIFocusHelper::Instance().node().WorldMatrix() * kHole,
            .size = {100, 100},
            .OnClickBackgroundCallback = [this] { heard += "b"; },
            .OnClickFocusCallback = [this] { heard += "1"; },
            .OnDoubleClickFocusCallback = [this] { heard += "2"; },
            .OnHoldFinishCallback = [this] { heard += "h"; }};
  }
  // Empties the record as it returns it, so each check sees only what came since the last one.
  std::string Heard() { return std::exchange(heard, ""); }
};

}  // namespace

TEST(TutorialOverlay, TellsTapsApart) {
  OnMap([] {
    Overlay overlay;
    auto& focus = UIFocusHelper::Instance();
    focus.SetFocusOne(overlay.Hole());
    Driver::Press(kHole);
    EXPECT_EQ(overlay.Heard(), "1");
    Driver::Press(kBeside);
    Driver::Press(kBeside);
    EXPECT_EQ(overlay.Heard(), "bb");

    // A step that lights up nothing: the middle of the screen is no target either.
    FocusModel nothing = overlay.Hole();
    nothing.center = focus.node().WorldPosition();
    nothing.size = {};
    focus.SetFocusOne(nothing);
    Driver::Press({0, 0});
    EXPECT_EQ(overlay.Heard(), "b");

    FocusModel twice = overlay.Hole();
    twice.isCheckDoubleTap = true;
    focus.SetFocusOne(twice);
    Driver::Press(kHole);
    Driver::Wait(0.1);
    Driver::Press(kHole);
    // A single tap can be told from a double one only after the time for a second has passed, so
    // the record is read after a pause. Taps 0.1 s apart give one 2 and no 1; taps 0.5 s apart
    // give two single ones.
    Driver::Wait(1);
    EXPECT_EQ(overlay.Heard(), "2");
    Driver::Press(kHole);
    Driver::Wait(0.5);
    Driver::Press(kHole);
    Driver::Wait(1);
    EXPECT_EQ(overlay.Heard(), "11");

    FocusModel held = overlay.Hole();
    held.isCheckHold = true;
    focus.SetFocusOne(held);
    Vec2 finger = Stage::ToScreen(focus.node()) * kHole;
    // Let go after 0.3 s, a press yields nothing at all, not even a single tap; after 1 s it
    // yields h.
    for (double seconds : {0.3, 1.0}) {
      Input::PointerDown(finger);
      Driver::Wait(seconds);
      Input::PointerUp(finger);
      EXPECT_EQ(overlay.Heard(), seconds < 0.5 ? "" : "h");
    }
    focus.HideForcus();
    EXPECT_FALSE(focus.IsActiveFocus());
  });
}

TEST(TutorialOverlay, IgnoresTapsWhileTheSpeakerMoves) {
  OnMap([] {
    Overlay overlay;
    UIFocusHelper::Instance().SetFocusOne(overlay.Hole());
    auto& speaker = TutorialManager::Instance();
    BubbleTutData data{.isShowTap = true,
                       .keyContent = "any",
                       .faceDirection = FaceDirection::Right,
                       .faceType = FaceType::Sad};
    speaker.ShowBubble(data);
    // Pressed while the bubble is still coming in: neither the hole nor the background may answer.
    // After 0.3 s they do.
    Driver::Press(kHole);
    Driver::Press(kBeside);
    EXPECT_EQ(overlay.Heard(), "");
    Driver::Wait(0.3);
    Driver::Press(kBeside);
    EXPECT_EQ(overlay.Heard(), "b");
    EXPECT_TRUE(Driver::IsShown("boySadRight"));
    EXPECT_TRUE(Driver::IsShown("tapToSkipRight"));
    EXPECT_NEAR(speaker.bubbleRight->Size().y, speaker.txtContentRight->node().Size().y + 100, 0.1);

    speaker.ShowBubble({.keyContent = "any"});  // the old one leaves first
    // At 0.2 s the old face is still there, and at 0.6 s the new one has taken its place. The new
    // bubble names no face, so it gets the defaults, happy and left.
    Driver::Wait(0.2);
    EXPECT_TRUE(Driver::IsShown("boySadRight"));
    Driver::Wait(0.4);
    EXPECT_TRUE(Driver::IsShown("boyHappyLeft"));
    EXPECT_FALSE(Driver::IsShown("boySadRight"));
    EXPECT_FALSE(speaker.IsBubbleAnim());
  });
}

TEST(TutorialOverlay, ADelayedHoleCanBeMovedBeforeItShows) {
  OnMap([] {
    Overlay overlay;
    auto& focus = UIFocusHelper::Instance();
    FocusModel late = overlay.Hole();
    late.delayCircleTime = 1.5f;
    focus.SetFocusOne(late);
    Driver::Press(kBeside);
    EXPECT_TRUE(focus._coverImage->holes().empty());
    // Moves the hole to the middle before its 1.5 s are over. It shows on the cover at once, 500
    // wide by half although 600 was asked for, but taps stay unheard until the delay has run out.
    focus.ChangeOldFocusPositionSize(UIFocusType::Circle1, focus.node().WorldMatrix() * Vec2{0, 0},
                                     {600, 40});
    ASSERT_EQ(focus._coverImage->holes().size(), 1u);
    EXPECT_EQ(focus._coverImage->holes()[0].half, (Vec2{500, 40}));
    Driver::Press({0, 0});
    EXPECT_EQ(overlay.Heard(), "");
    Driver::Wait(1.6);
    Driver::Press({0, 0});
    EXPECT_EQ(overlay.Heard(), "1");
    EXPECT_EQ(focus._coverImage->holes()[0].half, (Vec2{500, 40}));
  });
}

// The cover fades in from 0. When the next step follows at once it keeps its darkness, so the
// screen does not flash; after half a second without a focus the fade starts over.
TEST(TutorialOverlay, StaysDarkFromStepToStep) {
  OnMap([] {
    Overlay overlay;
    auto& focus = UIFocusHelper::Instance();
    focus.SetFocusOne(overlay.Hole());
    EXPECT_EQ(focus._coverImage->color.a, 0);
    Driver::Wait(1);
    float dark = focus._coverImage->color.a;
    EXPECT_GT(dark, 0.5f);
    focus.HideForcus();
    focus.SetFocusOne(overlay.Hole());
    EXPECT_EQ(focus._coverImage->color.a, dark);
    focus.HideForcus();
    Driver::Wait(0.5);
    focus.SetFocusOne(overlay.Hole());
    EXPECT_EQ(focus._coverImage->color.a, 0);
  });
}
