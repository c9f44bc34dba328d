/*
 * Checks that hurried taps do no more than a single one. For the map, each reachable button is
 * tapped once and then twice in forked copies of the running game, and the descriptions that the
 * copies send back through a pipe must match. The game under test stays as it was, so each trial
 * starts from the same state. The other two tests send raw pointer events to the game itself,
 * because they need taps at a fixed rhythm on something that is just closing or opening.
 */
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <set>

#include "engine/canvas/Stage.h"
#include "game/data/CurrencyManager.h"
#include "game/data/tables/TableManager.h"
#include "game/ui/lessons/UIFocusHelper.h"
#include "game/ui/popups/UIConstants.h"
#include "tests/game/Player.h"
#include "tests/game/level_screens/InLevel.h"

using GamePlay::GamePlayManager;

namespace {

// Whatever differs between two ways of the game: what can be tapped, and what one owns.
std::string Situation() {
  // A set sorts the paths and drops repeats, so the order in which the world lists its buttons
  // cannot make two equal situations differ.
  std::set<std::string> buttons;
  for (const Button* button : World::FindComponents<Button>()) buttons.insert(button->node().Path());
  std::string all = Scenes::Active() + ", " + std::to_string(CurrencyManager::GetGem()) + " gems, " +
                    std::to_string(CurrencyManager::GetCoin(1)) + " coins";
  for (const std::string& button : buttons) all += "\n" + button;
  return all;
}

// What comes of it, tried in a copy of the running game.
template <class Act>
std::string OutcomeOf(const Act& act) {
  int ends[2];
  EXPECT_EQ(pipe(ends), 0);
  // Output still buffered at the fork would be inherited by the copy and could be printed twice.
  std::fflush(nullptr);
  pid_t copy = fork();
  if (copy == 0) {
    std::string outcome;
    // A driver error is an outcome too: its text goes through the pipe and is compared like any
    // situation.
    try {
      act();
      Driver::Wait(2.5);
      outcome = Situation();
    } catch (const DriverError& error) {
      outcome = error.what();
    }
    // A write may take only part of the text, so the loop goes on from what was sent.
    for (size_t sent = 0; sent < outcome.size();) {
      ssize_t more = write(ends[1], outcome.data() + sent, outcome.size() - sent);
      if (more <= 0) break;
      sent += static_cast<size_t>(more);
    }
    // Leaves without running exit handlers, and keeps the copy from returning into the test
    // runner.
    _exit(0);
  }
  // The loop below ends at end of file, which comes only once every write end is closed. Left open
  // here, this one would block the read forever.
  close(ends[1]);
  std::string outcome;
  char part[4096];
  for (ssize_t size = 0; (size = read(ends[0], part, sizeof part)) > 0;)
    outcome.append(part, static_cast<size_t>(size));
  close(ends[0]);
  // Comes after the reading: a copy with more to say than the pipe holds would never end if it
  // were waited for first.
  waitpid(copy, nullptr, 0);
  return outcome;
}

// Which button takes a tap in the middle of each that is shown.
std::vector<std::string> ButtonsInReach() {
  std::vector<std::string> paths;
  for (const Button* button : World::FindComponents<Button>()) {
    if (!button->IsInteractable()) continue;
    // The centre goes from the node's own space to the screen. What is picked there must have this
    // button as its nearest one, so a button covered by something else is left out.
    Graphic* hit = Stage::Pick(Stage::ToScreen(button->node()) * button->node().LocalRect().Center());
    if (hit && hit->node().GetInParents<Button>() == button) paths.push_back(button->node().Path());
  }
  return paths;
}

// The single tap is tried once per button and serves as the measure for each interval in the list.
void ExpectTheSameOfADoubleTap(std::initializer_list<double> apart) {
  for (const std::string& button : ButtonsInReach()) {
    std::string once = OutcomeOf([&] { Driver::Tap(button); });
    for (double seconds : apart)
      EXPECT_EQ(OutcomeOf([&] { Driver::TapTwice(button, seconds); }), once)
          << button << ", " << seconds << " s apart";
  }
}

}  // namespace

TEST(QuickFingers, ADoubleTapOnTheMapDoesWhatOneTapDoes) {
  OnMap([] { ExpectTheSameOfADoubleTap({0.25}); });
}

TEST(QuickFingers, TheSecondHalfOfALessonsTapIsNotForWhatLiesBelow) {
  OnMap([] {
    Node& play = *Driver::Find("btnPlay2");
    int taps = 0;
    // Counts the taps that get through to the button below the lesson.
    play.GetComponent<Button>()->AddListener([&] { ++taps; });
    FocusModel lesson;
    lesson.center = play.WorldMatrix() * play.LocalRect().Center();
    lesson.size = {100, 100};
    lesson.OnClickFocusCallback = [] { UIFocusHelper::Instance().HideForcus(); };
    UIFocusHelper::Instance().SetFocusOne(lesson);
    Driver::Wait(1);
    Vec2 place = Stage::ToScreen(play) * play.LocalRect().Center();
    // The first tap closes the lesson, and the second lands on the same spot 0.15 s later, where
    // btnPlay2 now lies uncovered. It must be swallowed; a tap a second later counts again.
    for (int tap = 0; tap < 2; ++tap) {
      Input::PointerDown(place);
      Input::PointerUp(place);
      Driver::Wait(0.15);
    }
    EXPECT_FALSE(UIFocusHelper::Instance().IsActiveFocus());
    EXPECT_EQ(taps, 0);
    Driver::Wait(1);
    Driver::Tap("btnPlay2");
    EXPECT_EQ(taps, 1);
  });
}

TEST(QuickFingers, AnOfferThatOpensOverTheKitchenIsSeenBeforeItIsBought) {
  InLevel(11, [](GamePlayManager& level) {
    constexpr double kHasty = 0.15;
    CurrencyManager::SetBooster(BoostType::NSC, 0);
    GamePlayManager::previousState = GamePlay::GamePreviousState::Trash;
    Driver::Press({0, -300});  // something in the kitchen
    level.CallNeedSecondChance();
    App::Step(Driver::kFrame);
    const Node& buy = Present(Driver::Find("UISecondChance/btnBuy"));
    // Six taps 0.15 s apart begin one frame after the offer opens, the last at 0.75 s. None may
    // spend a gem, yet the unhurried tap after them must. The place is worked out anew each time,
    // in case the button moves while the offer opens.
    for (int tap = 0; tap < 6; ++tap) {
      Vec2 place = Stage::ToScreen(buy) * buy.LocalRect().Center();
      Input::PointerDown(place);
      Input::PointerUp(place);
      Driver::Wait(kHasty);
    }
    EXPECT_EQ(CurrencyManager::GetGem(), 100);
    Driver::Tap("UISecondChance/btnBuy");
    EXPECT_LT(CurrencyManager::GetGem(), 100);
  });
}
