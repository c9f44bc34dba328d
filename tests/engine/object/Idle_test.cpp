/*
 * Checks that a screen at rest costs nothing: no heap memory is taken in a frame, and
 * World::changed stays false, so there is nothing to draw. Each test first lets the screen settle,
 * then looks at what further frames do. The last one counts how many rounds a SoftRenderer needs
 * until its picture is final.
 */
#include <gtest/gtest.h>

#include "engine/canvas/ScrollRect.h"
#include "engine/canvas/Stage.h"
#include "engine/draw/Renderer.h"
#include "tests/engine/canvas/Widgets.h"

// The address sanitizer tells of whatever is taken from the heap; other builds cannot count.
extern "C" [[gnu::weak]] int __sanitizer_install_malloc_and_free_hooks(void (*taken)(const volatile void*,
                                                                                     size_t),
                                                                       void (*freed)(const volatile void*));

namespace {

long taken = 0;

// Keeps a sleeping routine and an empty update alive, so that the frames measured include the work
// of running both.
class Waiter : public Component {
 public:
  void OnStart() override { StartRoutine(Wait()); }
  void OnUpdate() override {}
  Routine Wait() {
    while (true) co_await RealSeconds(1000);
  }
};

}  // namespace

TEST(Idle, AFrameInWhichNothingHappensTakesNoMemoryAndDrawsNothing) {
  EngineTest engine;
  Node& screen = ShowScreen(
      R"(<VerticalLayout size="400 600"><Button with="Image" size="200 100"><Text text="OK"/></Button>
      <ScrollRect size="300 300"><Node name="content" size="300 900"/></ScrollRect></VerticalLayout>)");
  screen.AddComponent<Waiter>();
  Tween::Delay(&screen, 1000);
  // What is made once, at the start, must be done before the counting begins.
  for (int i = 0; i < 3; ++i) App::Step(0.01);
  App::Draw();
  // The weak symbol is null in a build without the sanitizer. Nothing is counted then, and only
  // the drawing is tested.
  if (__sanitizer_install_malloc_and_free_hooks) {
    __sanitizer_install_malloc_and_free_hooks([](const volatile void*, size_t) { ++taken; },
                                              [](const volatile void*) {});
    delete new int;
    EXPECT_EQ(std::exchange(taken, 0), 1);  // it does count
  }
  for (int i = 0; i < 100; ++i) App::Step(0.01);
  EXPECT_EQ(taken, 0);
  EXPECT_FALSE(World::changed);
  // Shows that the flag does rise when something is altered.
  screen.SetScale(2);
  EXPECT_TRUE(World::changed);
}

TEST(Idle, ALabelIsDrawnAnewWhereItComesToRestAndThenNoMore) {
  EngineTest engine;
  Node& screen = ShowScreen(R"(<Text name="label" text="OK" size="200 100" scale="0.5"/>)");
  App::Draw();
  EXPECT_TRUE(World::changed);  // drawn for its full size, in case it is growing
  App::Draw();
  App::Draw();
  EXPECT_FALSE(World::changed);
  screen.Find("label")->SetScale(0.8f);
  for (int i = 0; i < 3; ++i) App::Draw();
  EXPECT_FALSE(World::changed);
}

TEST(Idle, APictureDrawnInMemoryIsSharpAfterAFewMore) {
  EngineTest engine;
  ShowScreen(R"(<Image sprite="start/background" size="1920 1080"/>)");
  Painter painter;
  SoftRenderer renderer;
  int drawn = 0;
  do {
    Stage::Draw(painter);
    renderer.Render(painter, {});
  } while (!renderer.IsSettled() && ++drawn < 20);
  EXPECT_GT(drawn, 1);  // a little at a time, so that none takes long
  EXPECT_LT(drawn, 10);
}
