/*
 * Checks how several fingers at once become taps and pinches. Two of the tests push SDL touch
 * events and let App::Run take them, which covers the way from the system's queue to the widgets;
 * the other two call Fingers or Input directly. Places are shares of the window in the events, but
 * pixels in the direct calls. Fingers keeps its state outside any object, so those tests put back
 * what they changed.
 */
#include "engine/canvas/Fingers.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <utility>

#include "engine/canvas/Image.h"
#include "tests/engine/canvas/Widgets.h"

namespace {

// Each report is a ratio to the one before, so their product is the whole pinch. Returning true
// says that the pinch was taken.
class Pinched : public Component, public PointerHandler {
 public:
  bool OnPinch(float by) override {
    factor *= by;
    return true;
  }
  float factor = 1;
};

void Send(Uint32 type, SDL_FingerID finger, float x, float y) {
  SDL_Event event{};
  event.type = type;
  event.tfinger.fingerId = finger;
  event.tfinger.x = x;
  event.tfinger.y = y;
  SDL_PushEvent(&event);
}

// Lets the program's own loop take what was sent.
void RunOnce() {
  // The quit event goes in last and events are taken in order, so what was sent is handled before
  // Run returns. Without it Run would not come back.
  SDL_Event quit{};
  quit.type = SDL_QUIT;
  SDL_PushEvent(&quit);
  App::Run();
}

}  // namespace

TEST(Fingers, TwoPinchAndDoNotTap) {
  Play play;
  play.RunEngine([] {
    SDL_InitSubSystem(SDL_INIT_EVENTS);
    Node& screen = ShowScreen(R"(<Button name="btn" with="Image" size="1920 1080"/>)");
    auto* pinched = screen.AddComponent<Pinched>();
    int taps = 0;
    screen.Find("btn")->GetComponent<Button>()->AddListener([&] { ++taps; });
    Send(SDL_FINGERDOWN, 1, 0.4f, 0.5f);
    Send(SDL_FINGERDOWN, 2, 0.6f, 0.5f);
    // The gap grows from 0.2 to 0.4 of the width, which makes the factor 2.
    Send(SDL_FINGERMOTION, 2, 0.8f, 0.5f);
    Send(SDL_FINGERUP, 2, 0.8f, 0.5f);
    Send(SDL_FINGERMOTION, 1, 0.1f, 0.5f);  // alone it moves nothing apart
    Send(SDL_FINGERUP, 1, 0.4f, 0.5f);
    RunOnce();
    EXPECT_NEAR(pinched->factor, 2, 0.01);
    EXPECT_EQ(taps, 0);
  });
}

// Only the picture can be pinched, and the button lies over it.
TEST(Fingers, AThumbThatRestsOnAPictureLeavesTheButtonsToTheOther) {
  EngineTest engine;
  Node& screen = ShowScreen(R"(
      <Image name="picture" size="1920 1080"/>
      <Button name="btn" with="Image" size="200 200"/>)");
  auto* pinched = screen.Find("picture")->AddComponent<Pinched>();
  int taps = 0;
  screen.Find("btn")->GetComponent<Button>()->AddListener([&] { ++taps; });
  auto tap = [&] {
    Fingers::Down(2, {640, 360});
    Fingers::Up(2, {640, 360});
    // Hands out the count and sets it to zero, so each call tells of its own tap only.
    return std::exchange(taps, 0);
  };
  Fingers::Down(1, {100, 100});
  EXPECT_EQ(tap(), 1);
  Fingers::Down(3, {200, 100});
  // The gap to the resting finger grows from 100 to 200 pixels.
  Fingers::Move(3, {300, 100});
  EXPECT_EQ(pinched->factor, 2);
  Fingers::Up(3, {300, 100});
  EXPECT_EQ(tap(), 1) << "and again once the pinch is over";
  // Finger 1 was never lifted, and would otherwise still count as down afterwards.
  Fingers::AllLeft();
}

TEST(Fingers, EachTapsForItself) {
  Play play;
  play.RunEngine([] {
    SDL_InitSubSystem(SDL_INIT_EVENTS);
    Node& screen = ShowScreen(R"(
      <Image name="wall" size="1920 1080"/>
      <Button name="left" with="Image" size="200 200" at="-480 0"/>
      <Button name="right" with="Image" size="200 200" at="480 0"/>)");
    std::string taps;
    for (const char* side : {"left", "right"})
      screen.Find(side)->GetComponent<Button>()->AddListener([&, side] { taps += side; });
    Send(SDL_FINGERDOWN, 1, 0.5f, 0.9f);  // a thumb that rests on the wall
    Send(SDL_FINGERDOWN, 2, 0.25f, 0.5f);
    Send(SDL_FINGERDOWN, 3, 0.75f, 0.5f);
    Send(SDL_FINGERUP, 3, 0.75f, 0.5f);
    Send(SDL_FINGERUP, 2, 0.25f, 0.5f);
    RunOnce();
    // The order is that of lifting, not of touching: finger 3 leaves first. At a quarter of the
    // width, finger 2 is 480 of 1920 units left of the middle, on its button.
    EXPECT_EQ(taps, "rightleft");
  });
}

TEST(Fingers, ATapBesideASmallButtonMeansIt) {
  EngineTest engine;
  Fingers::tip = 60;
  Node& screen = ShowScreen(R"(
    <Image name="wall" size="1920 1080"/>
    <Button name="small" with="Image" size="30 30"/>
    <Button name="large" with="Image" size="120 120" at="100 0"/>
    <Image name="lid" size="200 200" at="0 400" active="false"/>
    <Button name="hidden" with="Image" size="30 30" at="0 400"/>)");
  std::string taps;
  for (const char* name : {"small", "large", "hidden"})
    screen.Find(name)->GetComponent<Button>()->AddListener([&, name] { taps = name; });
  // Offsets are window pixels from the middle, each worth 1.5 canvas units. So -28 is 42 units
  // out, 27 past the small button's edge and within half a tip of 30; -33 is 34.5 past it and
  // misses. 28 to the right lies on the large button itself, which begins at 40.
  auto tap = [&](float x, float y) {
    taps.clear();
    Input::PointerDown({640 + x, 360 + y});
    Input::PointerUp({640 + x, 360 + y});
    return taps;
  };
  EXPECT_EQ(tap(0, 0), "small");
  EXPECT_EQ(tap(-28, 28), "small");
  EXPECT_EQ(tap(-33, 0), "");
  EXPECT_EQ(tap(28, 0), "large") << "what lies under the finger goes first";
  EXPECT_EQ(tap(0, 290), "hidden");
  screen.Find("lid")->MoveToLast();
  screen.Find("lid")->SetActive(true);
  // The lid now lies on top and under the finger, so the button beneath it is not reached for.
  EXPECT_EQ(tap(20, 290), "");
  // The tip is shared by the whole program, so it goes back to zero for the tests that follow.
  Fingers::tip = 0;
}
