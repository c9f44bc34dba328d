/*
 * Tests the two ways a component puts work off: routines, which suspend at co_await, and timers,
 * which call a method later. Worker writes a letter or word to its log wherever it gets to, and
 * the tests step the app and read the log. Routines end when their node is hidden, while timers go
 * on.
 */
#include <gtest/gtest.h>

#include "engine/canvas/Layout.h"
#include "engine/time/Time.h"
#include "tests/Play.h"

namespace {

class Worker : public Component {
 public:
  std::string log;
  bool ready = true;

  // The type needs its leading colons, since the method of the same name hides it inside the
  // class.
  Routine Wait(char name, ::Wait wait) {
    co_await wait;
    log += name;
  }
  // Waits a frame before it throws, so the error comes out of a routine resumed later and must
  // travel to the one awaiting it.
  Routine Inner() {
    co_await NextFrame();
    throw std::runtime_error("broken");
  }
  Routine Outer() {
    try {
      co_await Inner();
    } catch (const std::exception& error) {
      log += error.what();
    }
    co_await Inner();
    log += "never";
  }
  Routine StopsItself() {
    co_await NextFrame();
    // Stopping does not cut off the running code: "still" is written, and the routine ends at its
    // next co_await.
    handle.Stop();
    log += "still";
    co_await NextFrame();
    log += "never";
  }
  void Tick() { log += "t"; }
  void TickOnce() {
    log += "o";
    CancelInvoke(&Worker::Tick);
  }
  RoutineHandle handle;
};

Worker* Make() { return Node::Create("worker", &World::SceneRoot())->AddComponent<Worker>(); }

}  // namespace

TEST(Routine, EveryWaitLastsAtLeastUntilTheNextFrameAndKeepsToItsClock) {
  EngineTest engine;
  // At scale 2 a step of 0.1 counts as 0.2, so Seconds(0.5) is over in the third frame, after 0.3.
  // RealSeconds ignores the scale and even passes at scale 0.
  struct {
    Wait wait;
    float scale;
    double due;
  } cases[] = {{NextFrame(), 1, 0.1},  {Seconds(0), 1, 0.1},       {Until([] { return true; }), 1, 0.1},
               {Seconds(0.5), 2, 0.3}, {RealSeconds(0.5), 2, 0.5}, {RealSeconds(0.2), 0, 0.2}};
  for (auto& test : cases) {
    Worker* worker = Make();
    Time::SetScale(test.scale);
    worker->StartRoutine(worker->Wait('w', test.wait));
    double waited = 0;
    while (worker->log.empty() && waited < 2) App::Step(0.1), waited += 0.1;
    EXPECT_NEAR(waited, test.due, 0.01) << "case " << &test - cases;
  }
}

TEST(Routine, EndsWithItsHiddenNodeAndDoesNotComeBack) {
  EngineTest engine;
  Worker* worker = Make();
  RoutineHandle handle = worker->StartRoutine(worker->Wait('w', NextFrame()));
  worker->SetEnabled(false);  // only the node counts
  EXPECT_TRUE(handle.IsRunning());
  worker->node().SetActive(false);
  worker->node().SetActive(true);
  EXPECT_FALSE(handle.IsRunning());
  App::Step(0.1);
  EXPECT_EQ(worker->log, "");
}

TEST(Routine, FailuresReachWhoWaitsForThemAndEndNothingElse) {
  EngineTest engine;
  Worker* worker = Make();
  worker->StartRoutine(worker->Outer());
  // The handle must be stored before the next frame, when the routine uses it to stop itself.
  worker->handle = worker->StartRoutine(worker->StopsItself());
  for (int i = 0; i < 5; ++i) App::Step(0.1);
  EXPECT_EQ(worker->log, "brokenstill");
}

TEST(Routine, AtTheFramesEndSizesAreKnown) {
  EngineTest engine;
  auto* layout = Node::Create("box", &World::SceneRoot())->AddComponent<HorizontalLayout>();
  layout->fit = true;
  Node::Create("item", &layout->node())->SetSize({70, 20});
  struct Reader : Component {
    float width = 0;
    Routine Read(Node& box) {
      // The box gets its width of 70 from its item during the frame, so an earlier read could miss
      // it.
      co_await EndOfFrame();
      width = box.Size().x;
    }
  };
  auto* reader = layout->node().AddComponent<Reader>();
  reader->StartRoutine(reader->Read(layout->node()));
  App::Step(0.1);
  EXPECT_EQ(reader->width, 70);
}

TEST(Timers, CallMethodsLaterAndAreToldApartByThem) {
  EngineTest engine;
  Worker* worker = Make();
  worker->InvokeRepeating(&Worker::Tick, 0, 0.2f);
  worker->Invoke(&Worker::TickOnce, 0.5f);
  worker->Invoke(&Worker::TickOnce, 0.7f);
  worker->node().SetActive(false);
  EXPECT_EQ(worker->log, "");
  // The steps are slightly over 0.1 so that rounding cannot leave a timer just short. Tick runs at
  // 0.1001, 0.2002 and 0.4004, then TickOnce at 0.5005 cancels it.
  for (int i = 0; i < 5; ++i) App::Step(0.1001);
  EXPECT_EQ(worker->log, "ttto");
  EXPECT_FALSE(worker->IsInvoking(&Worker::Tick));
  EXPECT_TRUE(worker->IsInvoking(&Worker::TickOnce));
  World::Destroy(&worker->node());
  // Goes past the 0.7 of the remaining call, whose worker is gone.
  for (int i = 0; i < 5; ++i) App::Step(0.1);
}
