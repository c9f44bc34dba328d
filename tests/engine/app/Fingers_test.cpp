#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/canvas/Image.h"
#include "tests/engine/canvas/Widgets.h"

namespace {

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
    Input::PointerDown({640, 360});  // the library moves the pointer with the first finger
    Send(SDL_FINGERDOWN, 1, 0.4f, 0.5f);
    Send(SDL_FINGERDOWN, 2, 0.6f, 0.5f);
    Send(SDL_FINGERMOTION, 2, 0.8f, 0.5f);
    Send(SDL_FINGERUP, 2, 0.8f, 0.5f);
    Send(SDL_FINGERMOTION, 1, 0.1f, 0.5f);  // alone it moves nothing apart
    RunOnce();
    Input::PointerUp({640, 360});
    EXPECT_NEAR(pinched->factor, 2, 0.01);
    EXPECT_EQ(taps, 0);
  });
}
