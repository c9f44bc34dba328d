/*
 * Runs tweens frame by frame and compares positions and callbacks with what the elapsed time
 * demands. Fixture supplies the engine, a node to move and a log; Note makes callbacks that write
 * to the log, and Pass lets time go by in steps of 0.05. Tweens advance only within these steps,
 * so handles and callbacks can be set up in peace before the first one. Several tests end by
 * checking that no tween is left over.
 */
#include "engine/time/Tween.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/canvas/Image.h"
#include "engine/time/Calm.h"
#include "engine/time/Time.h"
#include "tests/Play.h"

namespace {

struct Fixture : testing::Test {
  EngineTest engine;
  std::string log;
  // Stands after engine because members are built in this order, and the node needs the scene.
  Node* node = Node::Create("node", &World::SceneRoot());

  Action<> Note(std::string text) {
    return [this, text] { log += text; };
  }
  void Pass(double seconds) {
    // Rounded because a quotient such as 0.6 / 0.05 may come out just below 12 and lose a frame.
    for (int i = 0; i < std::lround(seconds / 0.05); ++i) App::Step(0.05);
  }
  float X() const { return node->LocalPosition().x; }
};
using TweenTest = Fixture;

}  // namespace

TEST_F(TweenTest, RunsOnItsClockAtItsSpeedAndEndsExactly) {
  Tween slow = Tween::LocalMoveX(node, 10, 1).SetEase(Ease::Linear).OnComplete(Note("done"));
  Pass(0.5);
  EXPECT_NEAR(X(), 5, 0.01f);
  // Half a second at half speed adds a quarter of the way: 5 + 2.5.
  slow.SetSpeed(0.5f);
  Pass(0.5);
  EXPECT_NEAR(X(), 7.5f, 0.01f);
  slow.Pause();
  Pass(1);
  EXPECT_NEAR(X(), 7.5f, 0.01f);
  slow.Play();
  Time::SetScale(0);
  Tween real = Tween::Scale(node, 2, 0.2f).UseRealTime();
  Pass(0.3);
  EXPECT_EQ(node->Scale().x, 2);
  EXPECT_FALSE(real.IsAlive());
  EXPECT_NEAR(X(), 7.5f, 0.01f);
  // Jumps to the end and calls OnComplete even though the scaled clock stands still.
  slow.Complete();
  EXPECT_EQ(X(), 10);
  EXPECT_EQ(log, "done");
}

TEST_F(TweenTest, InTheBackgroundItMovesInSomeFramesAndKeepsPace) {
  Tween::LocalMoveX(node, 10, 1).SetEase(Ease::Linear).SetClock(TweenClock::Calm);
  int moves = 0;
  for (int i = 0; i < 12; ++i) {
    float before = X();
    Pass(0.05);
    moves += X() != before;
  }
  EXPECT_EQ(moves, 12 / calmFrames);
  // It moves only in one of calmFrames frames, so it may lag behind the exact 6.
  EXPECT_NEAR(X(), 6, 1);
  Pass(0.6);
  EXPECT_EQ(X(), 10);
}

TEST_F(TweenTest, LoopsStartAgainOrRunThereAndBack) {
  Tween::LocalMoveX(node, 10, 1).SetEase(Ease::Linear).SetLoops(2).OnLoop(Note("l")).OnComplete(Note("c"));
  Pass(1.5);
  EXPECT_NEAR(X(), 5, 0.1f);
  Pass(1);
  EXPECT_EQ(log, "llc");
  // A tween starts from where the node is, so it is put back first.
  node->SetLocalPosition({});
  Tween swing = Tween::LocalMoveX(node, 10, 1).SetEase(Ease::Linear).SetLoops(-1, true);
  // One second there and 0.8 back leaves 2.
  Pass(1.8);
  EXPECT_NEAR(X(), 2, 0.1f);
  swing.Kill();
  // A repeating timer.
  log.clear();
  Tween::Delay(nullptr, 0.5f, Note("t")).SetLoops(3);
  Pass(5);
  EXPECT_EQ(log, "ttt");
}

TEST_F(TweenTest, ASequenceRunsItsPartsInTimeAndLoopsFromItsStart) {
  // One round lasts 2 seconds: the move takes the first with the scale beside it until 0.5, the
  // call comes at 1.5 after the wait, and the way back fills the rest.
  Sequence sequence(node);
  sequence.Append(Tween::LocalMoveX(node, 10, 1).SetEase(Ease::Linear))
      .Join(Tween::Scale(node, 3, 0.5f).SetEase(Ease::Linear))
      .Wait(0.5f)
      .Call(Note("k"))
      .Append(Tween::LocalMoveX(node, 0, 0.5f));
  sequence.AsTween().SetLoops(2).OnComplete(Note("c"));
  Pass(0.75);
  EXPECT_NEAR(X(), 7.5f, 0.1f);
  EXPECT_EQ(node->Scale().x, 3);
  Pass(0.6);
  EXPECT_EQ(log, "");
  Pass(0.8);
  EXPECT_EQ(log, "k");
  // At 2.15 in all, the second round is 0.15 old, and the scale is 1 + 2 * 0.3 = 1.6.
  EXPECT_LT(node->Scale().x, 2);  // back at the start of the second loop
  Pass(2.5);
  EXPECT_EQ(log, "kkc");
  EXPECT_EQ(Tween::Count(), 0);
}

TEST_F(TweenTest, EndsSilentlyWithItsOwnerAlsoInsideASequence) {
  Node* other = Node::Create("other", &World::SceneRoot());
  auto* image = other->AddComponent<Image>();
  // The sequence has no owner, but its first part belongs to the image. That part ends without its
  // callback, and the sequence still goes on to the call.
  Sequence(nullptr).Append(Tween::Fade(image, 0, 1).OnComplete(Note("dead"))).Call(Note("alive"));
  Tween::Delay(other, 1, Note("dead"));
  Tween::Value(other, 0, 1, 1, [&](float) { log += other->IsActive() ? "" : "dead"; });
  Pass(0.3);
  World::Destroy(other);
  Pass(2);
  EXPECT_EQ(log, "alive");
  EXPECT_EQ(Tween::Count(), 0);
}

TEST_F(TweenTest, CallbacksMayKillRestartOrReplaceTheirOwnTween) {
  Tween killed, again, replaced;
  int rounds = 0;
  killed = Tween::Value(nullptr, 0, 1, 1, [&](float t) {
             if (t > 0.5f) killed.Kill();
           }).OnComplete(Note("never"));
  again = Tween::Delay(nullptr, 0.2f).OnComplete([&] {
    log += "r";
    if (++rounds < 3) again.Restart();
  });
  // The callback overwrites the handle of the very tween that is calling it, so its captures must
  // last until it returns.
  replaced = Tween::Delay(nullptr, 0.1f, [&] {
    replaced.Kill();
    replaced = Tween::LocalMoveX(node, 4, 0.1f);
  });
  // The error ends this tween after a single "b" and leaves the others running.
  auto broken = Tween::Value(nullptr, 0, 1, 1, [&](float) {
    log += "b";
    throw std::runtime_error("broken");
  });
  Pass(2);
  EXPECT_EQ(log, "brrr");
  EXPECT_EQ(X(), 4);
  EXPECT_FALSE(broken.IsAlive());
  EXPECT_EQ(Tween::Count(), 0);
}

TEST_F(TweenTest, GroupsPausePlayAndEndTogether) {
  Tween::Delay(nullptr, 0.2f, Note("a")).SetGroup(1000);
  Tween::Delay(nullptr, 0.2f, Note("b")).SetGroup(1001);
  Tween::PauseGroup(1000);
  Pass(0.5);
  EXPECT_EQ(log, "b");
  Tween::PlayGroup(1000);
  Tween::KillGroup(1001);
  // While paused, the first delay kept its full 0.2, so it can finish only now.
  Pass(0.5);
  EXPECT_EQ(log, "ba");
}

TEST_F(TweenTest, CountersEndOnTheExactNumberHoweverLarge) {
  int64_t shown = 0;
  // These numbers have more digits than a float can hold, so a value blended in float would miss
  // the end.
  Tween::IntValue(nullptr, 999'999'999'999, 1'000'000'000'001, 1, [&](int64_t value) { shown = value; });
  Pass(1.1);
  EXPECT_EQ(shown, 1'000'000'000'001);
}

TEST_F(TweenTest, MovesInTheWorldWhateverTheParent) {
  Node* parent = Node::Create("parent", &World::SceneRoot());
  // Scaled and turned, the parent's axes differ from the world's, so a target taken as a local
  // position would end elsewhere.
  parent->SetScale(0.01f);
  parent->SetRotation({0, 0, 90});
  node->SetParent(parent);
  Tween::Move(node, {0, -1.24f, 1}, 0.5f);
  Pass(0.6);
  EXPECT_NEAR(node->WorldPosition().y, -1.24f, 1e-4f);
  Tween::Jump(node, {2, -1.24f}, 1, 1, 1);
  Pass(0.5);
  // Halfway the jump is at its full height of 1: -1.24 + 1.
  EXPECT_NEAR(node->WorldPosition().y, -0.24f, 0.02f);
  Pass(0.6);
  EXPECT_NEAR(node->WorldPosition().x, 2, 1e-4f);
  EXPECT_NEAR(node->WorldPosition().y, -1.24f, 1e-4f);
}
