/*
 * Checks which widget a tap reaches and whether it counts. Stage::Pick is asked directly for what
 * lies under a point; the other tests build a small screen, press through Driver or Input and
 * count the calls of the listeners. Much depends on the time between two presses, which
 * Driver::Wait sets. Where several cases share one engine, each destroys its screen and waits a
 * second before the next, so that no tap is judged by an earlier one.
 */
#include "engine/canvas/Button.h"

#include <gtest/gtest.h>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/DoubleTap.h"
#include "engine/canvas/Stage.h"
#include "engine/canvas/TapArea.h"
#include "tests/engine/canvas/Widgets.h"

namespace {

// Pick gives null where nothing can be hit, which becomes an empty name.
std::string TappedAt(Vec2 point) {
  Graphic* hit = Stage::Pick(point);
  return hit ? hit->node().name : "";
}

}  // namespace

TEST(Stage, FindsWhatIsSeenTopmostUnderTheFinger) {
  EngineTest engine;
  // With this size one pixel is one canvas unit, so a node at 300 has its middle at 960 + 300 =
  // 1260.
  Screen::SetSize(1920, 1080);
  Node& screen = ShowScreen(R"(<Node>
      <Image name="low" size="100 100"/>
      <Canvas name="lifted" overrideSorting="true" order="5"><Image name="high" size="60 60"/></Canvas>
      <Image name="late" size="40 40"/>
      <RectMask name="window" size="100 100" at="300 0"><Image name="long" size="400 50"/></RectMask>
    </Node>)");
  Vec2 middle{960, 540};
  // "late" comes after it in the tree, but the canvas with its own order lies above both.
  EXPECT_EQ(TappedAt(middle), "high");
  screen.Find("high")->SetScale(0);
  EXPECT_EQ(TappedAt(middle), "late");
  screen.Find("late")->GetComponent<Graphic>()->raycast = false;
  EXPECT_EQ(TappedAt(middle), "low");
  // 280 right of the middle is inside the mask, which spans 250 to 350. The point below, at 380,
  // is still on the long picture but outside the mask.
  EXPECT_EQ(TappedAt({1240, 540}), "long");
  EXPECT_EQ(TappedAt({1340, 540}), "");  // cut off by the mask
  screen.Find("long")->SetRotation({0, 90, 0});
  EXPECT_EQ(TappedAt({1260, 540}), "");  // seen from its edge
}

TEST(Button, AnswersOnlyWhileBothSwitchesAndItsGroupsAreOn) {
  EngineTest engine;
  Node& screen = ShowScreen(
      R"(<CanvasGroup name="group"><Button name="btn" with="Image" size="200 100"/></CanvasGroup>)");
  auto* button = screen.Find("btn")->GetComponent<Button>();
  int taps = 0;
  button->AddListener([&] { ++taps; });
  auto tap = [&] {
    Driver::Press({0, 0});
    return std::exchange(taps, 0);
  };
  EXPECT_EQ(tap(), 1);
  button->SetInteractable(false);
  button->SetEnabled(false);
  EXPECT_EQ(tap(), 0);
  // Each switch is kept on its own: enabling the button does not undo SetInteractable(false).
  button->SetEnabled(true);
  EXPECT_EQ(tap(), 0);
  button->SetInteractable(true);
  // Both switches are on by now, so only the group can hold the tap back.
  screen.Find("group")->GetComponent<CanvasGroup>()->interactable = false;
  EXPECT_EQ(tap(), 0);
}

TEST(Button, ASecondTapCountsOnlyForWhatWasSeen) {
  struct Case {
    const char* what;
    double apart;   // seconds
    // The buttons reach 200 units to each side, so even 90 aside lands on the same ones. It tells
    // another finger from the same one tapping again.
    float aside;    // canvas units
    int low, high;  // how often each is pressed
    void (*answer)(Node& low, Node& high);
  };
  auto nothing = [](Node&, Node&) {};
  auto cover = [](Node&, Node& high) { high.SetActive(true); };
  auto leave = [](Node& low, Node&) { low.SetActive(false); };
  auto pay = [](Node&, Node&) { Button::RestAfterTap(); };
  // Here the button that comes up is itself marked as costing something, so it needs a longer
  // look: 0.7 seconds are too few, one is enough.
  auto sell = [](Node&, Node& high) {
    high.SetActive(true);
    high.GetComponent<Button>()->costs = true;
    DoubleTap::ShowPrice();
  };
  // The price is shown but this button is free, so 0.6 seconds suffice as for any other that comes
  // up.
  auto sellElsewhere = [](Node&, Node& high) {
    high.SetActive(true);
    DoubleTap::ShowPrice();
  };
  const Case cases[] = {
      {"nothing changes", 0.12, 0, 2, 0, nothing},
      {"another comes over it", 0.12, 0, 1, 0, cover},
      {"another comes over it, slowly", 0.4, 20, 1, 0, cover},
      {"one looks before tapping", 0.6, 0, 1, 1, cover},
      {"the other hand taps", 0.12, 90, 1, 1, cover},
      {"it leaves what lies below", 0.25, 0, 1, 0, leave},
      {"it costs something", 0.4, 0, 1, 0, pay},
      {"it costs something, and more is wanted", 0.6, 0, 2, 0, pay},
      {"a price comes up there", 0.7, 0, 1, 0, sell},
      {"a price comes up, and one reads it", 1, 0, 1, 1, sell},
      {"a price comes up elsewhere", 0.6, 90, 1, 1, sell},
      {"something free comes up there, and a price beside it", 0.6, 0, 1, 1, sellElsewhere},
  };
  EngineTest engine;
  for (const Case& test : cases) {
    SCOPED_TRACE(test.what);
    Node& screen = ShowScreen(R"(<Node>
        <Button name="lowest" with="Image" size="400 100"/>
        <Button name="low" with="Image" size="400 100"/>
        <Button name="high" with="Image" size="400 100" active="false"/>
      </Node>)");
    Node &low = *screen.Find("low"), &high = *screen.Find("high");
    int lowest = 0, lows = 0, highs = 0;
    screen.Find("lowest")->GetComponent<Button>()->AddListener([&] { ++lowest; });
    high.GetComponent<Button>()->AddListener([&] { ++highs; });
    low.GetComponent<Button>()->AddListener([&] {
      ++lows;
      test.answer(low, high);
    });
    Driver::Press({0, 0});
    Driver::Wait(test.apart);
    Driver::Press({test.aside, 0});
    // When "low" goes away, the second tap lands on this one, which the player did not aim at.
    EXPECT_EQ(lowest, 0);
    EXPECT_EQ(lows, test.low);
    EXPECT_EQ(highs, test.high);
    World::Destroy(&screen);
    Driver::Wait(1);
  }
}

TEST(Button, WhoeverTapsOnAfterPayingHasYetToSeeIt) {
  EngineTest engine;
  struct Case {
    void (*inAnswer)();
    int ofFourQuickTaps;
  };
  // Taps come at 0, 0.35, 0.7 and 1.05 seconds. After RestAfterTap only the first counts, though
  // 0.6 seconds of rest were enough above: a tap that is turned down starts the rest anew. Whoever
  // pauses for 0.35 + 0.2 seconds is heard again.
  for (const Case& each : {Case{&Button::RestAfterTap, 1}, Case{&DoubleTap::TakeOne, 2}, Case{[] {}, 4}}) {
    Node& screen = ShowScreen(R"(<Button name="btn" with="Image" size="400 100"/>)");
    int pressed = 0;
    screen.GetInChildren<Button>().front()->AddListener([&] {
      ++pressed;
      each.inAnswer();
    });
    for (int i = 0; i < 4; ++i) {
      Driver::Press({0, 0});
      Driver::Wait(0.35);
    }
    EXPECT_EQ(pressed, each.ofFourQuickTaps);
    Driver::Wait(0.2);
    Driver::Press({0, 0});
    EXPECT_EQ(pressed, each.ofFourQuickTaps + 1);
    World::Destroy(&screen);
    Driver::Wait(1);
  }
}

TEST(Button, LeavesTheAlphaAndScaleOfItsFaceAlone) {
  EngineTest engine;
  Node& screen = ShowScreen(R"(<Button name="btn" with="Image" size="200 100" color="#ffffff80"/>)");
  Node* node = screen.Find("btn");
  node->GetComponent<Button>()->SetInteractable(false);
  node->GetComponent<Button>()->SetInteractable(true);
  // The alpha of 0x80 is 128 / 255, about 0.502, and must come through the switching unchanged.
  EXPECT_NEAR(node->GetComponent<Graphic>()->color.a, 0.5f, 0.01f);
  Input::PointerDown({640, 360});
  node->SetScale(2);  // a pop-in goes on while the button is held
  App::Step(0.1);
  Input::PointerUp({640, 360});
  App::Step(0.5);
  // Letting go must not put back the scale the node had when it was pressed.
  EXPECT_EQ(node->Scale().x, 2);
}

TEST(TapArea, CallsItsListenersInOrderWhenPressed) {
  EngineTest engine;
  auto* area = Node::Create("food", &World::SceneRoot())->AddComponent<TapArea>();
  area->node().SetSize({2, 1});  // units of the world
  App::Step(0.01);
  std::string calls;
  area->onPress.Add([&] {
    calls += "a";
    // A listener that throws must not keep the next one from being called, nor let the error out
    // of PointerDown.
    throw std::runtime_error("broken");
  });
  area->onPress.Add([&] { calls += "b"; });
  Input::PointerDown({640, 360});
  EXPECT_EQ(calls, "ab");
  Input::PointerUp({640, 360});
  // At scale zero the area has no extent, so the press that follows finds nothing and adds no
  // call.
  area->node().SetScale(0);
  Input::PointerDown({640, 360});
  EXPECT_EQ(calls, "ab");
}
