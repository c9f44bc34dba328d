/*
 * Plays the lessons by pressing where the hand points, and checks that they end, are saved and let
 * the game go on. FollowTheHand does the pressing and LessonDone reads what was saved, while Enter
 * and FollowLesson bring a level up first. TutorialController keeps its state in static flags, so
 * a lesson that is left or switched off can affect the level after it. Tests that begin with
 * LevelRun::Start therefore set isOff to false before they expect a lesson.
 */
#include <gtest/gtest.h>

#include "engine/app/Driver.h"
#include "engine/canvas/Screen.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/DataTutorial.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/customers/CustomerManager.h"
#include "game/gameplay/items/ItemState.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/ui/lessons/TutorialManager.h"
#include "game/ui/lessons/UIFocusHelper.h"
#include "tests/game/Player.h"
#include "tools/robot/hands/LevelRun.h"

using GamePlay::GamePlayManager;
using GamePlay::TutorialController;

namespace {

// While the bubble is still moving the hand does not count as pointing, so a press is not made too
// early.
bool HandPoints() {
  return UIFocusHelper::Instance().handImg->IsActive() && !TutorialManager::Instance().IsBubbleAnim();
}

// Does only what the hand shows, until the lesson is over.
bool FollowTheHand() {
  // The condition acts as well as asks: each time it is polled it presses once, if the hand
  // points, and then looks whether the lesson is over. With no lesson running it succeeds at once,
  // so callers first wait until the hand points.
  return WaitFor(
      [] {
        if (HandPoints()) {
          // The position is read anew for each press, because the hand moves from step to step.
          Driver::Press(UIFocusHelper::Instance().handImg->LocalPosition());
          Driver::Wait(0.1);
        }
        return !TutorialController::hasTut;
      },
      40);
}

int LessonDone(int level) {
  // The key is made of restaurant and level, so level 3 of restaurant 1 is "gp_1_3". It reads 1
  // once the lesson is done and 0 if it was left halfway.
  return DataManager::Get().tutorial.GetInt("gp_" + std::to_string(GamePlayManager::currentRes) + "_" +
                                            std::to_string(level));
}

void Leave() { GamePlayManager::Instance()->RefreshLevel(); }

// Enters a level of restaurant 1 and waits for its first guest, or its lesson's first word.
void Enter(int level) {
  Leave();
  GamePlay::APIManager::LoadToGameplay(level);
  // A failed assertion here ends only this helper. The test that called it goes on.
  ASSERT_TRUE(WaitFor(
      [] {
        return GamePlayManager::Instance()->inGame && !CustomerManager::Instance()->GetListCusOrder().empty();
      },
      40));
}

// The manager is asked for first, since this is polled before a level exists.
bool IsLevelOpen() { return GamePlayManager::Instance() && GamePlayManager::Instance()->inGame; }

}  // namespace

TEST(Tutorial, FollowingTheHandServesTheFirstGuest) {
  Play play;
  play.Run([] {
    ASSERT_TRUE(WaitFor([] { return IsLevelOpen() && HandPoints(); }, 60));
    // A player who presses elsewhere, and takes long, loses nothing.
    for (Vec2 place : {Vec2{0, 0}, Vec2{900, 500}, Vec2{-590, -458}}) Driver::Press(place);
    // A whole minute passes with the lesson waiting. The level clock must stay at 0 and no second
    // guest may come.
    Driver::Wait(60);
    EXPECT_EQ(UiTopbarGameplay::Instance()->countTime, 0);
    EXPECT_EQ(CustomerManager::Instance()->GetListCusOrder().size(), 1u);

    ASSERT_TRUE(FollowTheHand());
    EXPECT_EQ(LessonDone(1), 1);
    Driver::Wait(1);
    EXPECT_GT(GamePlayManager::dataCount.gold, 0);
    EXPECT_FALSE(UIFocusHelper::Instance().IsActiveFocus());
    EXPECT_TRUE(WaitFor([] { return !CustomerManager::Instance()->GetListCusOrder().empty(); }, 15))
        << "nobody else comes";
    CustomerController* guest = CustomerManager::Instance()->GetListCusOrder().front();
    Driver::Wait(2);
    // Once the lesson is over, the clock and the patience of the next guest have to run again.
    EXPECT_GT(UiTopbarGameplay::Instance()->countTime, 0);
    EXPECT_LT(guest->bubble->Patience(), 1);
  });
  // The second run belongs to the same Play, so the finished lesson is remembered and must not
  // start again.
  play.Run([] {
    ASSERT_TRUE(WaitFor(IsLevelOpen, 60));
    EXPECT_FALSE(TutorialController::hasTut);
  });
}

TEST(Tutorial, OnlyWhatIsBurntGoesAndAHandShowsHow) {
  Play play;
  play.Run([] {
    ASSERT_TRUE(WaitFor([] { return IsLevelOpen() && HandPoints(); }, 60));
    ASSERT_TRUE(FollowTheHand());
    Node& patty = *GamePlayManager::Instance()->objGamePlay->Find("patty0");
    Driver::Tap("tray_patty");
    ASSERT_TRUE(WaitFor([&] { return ItemState::Of(patty) == "cooked"; }, 10));
    Driver::Tap("patty0");  // there is no bun
    EXPECT_EQ(ItemState::Of(patty), "cooked") << "the lesson has tapped it before";
    ASSERT_TRUE(WaitFor([] { return TutorialController::hasTut; }, 30));
    EXPECT_EQ(ItemState::Of(patty), "burnt");
    // The lesson about burnt food holds the game still until the hand has shown how to throw the
    // patty away.
    EXPECT_TRUE(GamePlayManager::Instance()->isPaused);
    ASSERT_TRUE(FollowTheHand());
    EXPECT_FALSE(patty.activeSelf() || GamePlayManager::Instance()->isPaused);

    Driver::Tap("tray_patty");
    // The second patty is left to burn in the same way, but now no lesson may come.
    ASSERT_TRUE(WaitFor([&] { return ItemState::Of(patty) == "burnt"; }, 40));
    EXPECT_FALSE(TutorialController::hasTut) << "once is enough";
  });
}

TEST(Tutorial, TheHandStaysOnItsThingWhenTheWindowChanges) {
  Play play;
  play.Run([] {
    ASSERT_TRUE(WaitFor([] { return IsLevelOpen() && HandPoints(); }, 60));
    // The window changes while the hand points. FollowTheHand presses wherever the hand is, so the
    // lesson ends only if the hand has moved along with its thing.
    Screen::SetSize(1024, 768);
    EXPECT_TRUE(FollowTheHand());
    EXPECT_EQ(LessonDone(1), 1);
  });
}

TEST(Tutorial, ALessonThatIsLeftEndsThere) {
  Play play;
  play.Run([] {
    ASSERT_TRUE(WaitFor([] { return IsLevelOpen() && HandPoints(); }, 60));
    Driver::Press(UIFocusHelper::Instance().handImg->LocalPosition());
    Driver::Wait(0.1);
    Enter(4);  // has none
    // Each of these flags holds back part of a level. One left set would stop guests, clock,
    // patience or combo in a level that has no lesson to clear it.
    EXPECT_FALSE(TutorialController::hasTut || TutorialController::pauseCreatCus ||
                 TutorialController::pauseTopBarTime || TutorialController::pauseCusTimer ||
                 TutorialController::pauseTimeCombo);
    EXPECT_FALSE(UIFocusHelper::Instance().IsActiveFocus());
    EXPECT_EQ(LessonDone(1), 0);
    Enter(1);
    // The lesson was not saved, so it runs again and stands at step 2 when its guest is there.
    EXPECT_EQ(GamePlay::TutorialController::Instance()->currentStep, 2);
    EXPECT_TRUE(FollowTheHand());
  });
}

// Each lesson can be done with nothing but the hand, and leaves its guest served or calm.
static void FollowLesson(int level) {
  SCOPED_TRACE(level);
  Leave();
  // The saved level is one below the one to be played, 6 for the lesson of level 7, and is set
  // before the level loads.
  DataManager::Get().GetDataMap(GamePlayManager::currentRes).SetLevel(level - 1);
  GamePlay::APIManager::LoadToGameplay(level);
  ASSERT_TRUE(WaitFor([] { return IsLevelOpen() && HandPoints(); }, 40));
  // Taken before the hand is followed, so that only the guest of this lesson makes a difference.
  int served = GamePlayManager::dataCount.cusServed;
  EXPECT_TRUE(FollowTheHand());
  EXPECT_EQ(LessonDone(level), 1);
  Driver::Wait(0.6);
  // In restaurant 1 the lessons of levels 7 and 10 serve nobody. The bool adds 0 for them and 1
  // for the others, so level 7 of restaurant 2 expects one guest more.
  bool isAboutServing = GamePlayManager::currentRes > 1 || (level != 7 && level != 10);
  EXPECT_EQ(GamePlayManager::dataCount.cusServed, served + isAboutServing);
}

TEST(Tutorial, EveryLessonLeadsToItsEnd) {
  Play play;
  play.Run([] {
    ASSERT_TRUE(WaitFor(IsLevelOpen, 60));
    // The lesson of level 1 is still open here. FollowLesson leaves the running level before it
    // loads its own.
    for (int level : {3, 6, 7, 8, 9, 10, 13, 17, 21, 22, 28}) FollowLesson(level);
  });
}

TEST(Tutorial, LessonsOfLaterRestaurantsLeadToTheirEnd) {
  // Each entry pairs a restaurant with the levels whose lessons are followed in it, one after the
  // other in a single Play.
  const std::pair<int, std::vector<int>> lessons[] = {{2, {1, 2, 4, 7, 15, 29}},
                                                      {3, {1, 4, 7, 16, 21, 25}},
                                                      {4, {1, 2, 4, 7, 15, 19, 31}},
                                                      {5, {1, 4, 7, 11, 15, 19}},
                                                      {6, {1, 4, 11, 19, 29}}};
  for (const auto& [restaurant, levels] : lessons) {
    SCOPED_TRACE(restaurant);
    Play play;
    play.Run([&] {
      LevelRun::Start(restaurant, 1);
      TutorialController::isOff = false;
      for (int level : levels) FollowLesson(level);
    });
  }
}

TEST(Tutorial, WhatALessonHasCookedBurnsAfterIt) {
  Play play;
  play.Run([] {
    LevelRun::Start(4, 1);
    TutorialController::isOff = false;
    FollowLesson(1);
    Node& steak = *GamePlayManager::Instance()->objGamePlay->Find("steak1");
    // The steak must come out of the lesson cooked and then burn like any other, so the lesson may
    // not leave its timer stopped.
    EXPECT_EQ(ItemState::Of(steak), "cooked");
    EXPECT_TRUE(WaitFor([&] { return ItemState::Of(steak) == "burnt"; }, 15));
  });
}

TEST(Tutorial, AFailureIsExplainedBeforeHelpIsOffered) {
  Play play;
  play.Run([] {
    ASSERT_TRUE(WaitFor([] { return IsLevelOpen() && HandPoints(); }, 60));
    ASSERT_TRUE(FollowTheHand());
    int offers = 0;
    Action<> offer = [&] { ++offers; };
    TutorialController::ShowTutLevelBurn({-3, -1, 0}, offer);
    Driver::Wait(1);
    EXPECT_EQ(offers, 0);
    Driver::Press({0, -400});
    EXPECT_EQ(offers, 1);
    // With no text to show, the offer is made at once, and the same goes for a lesson that is
    // switched off. That takes the count from 1 to 3 without another press.
    TutorialController::ShowTutTimeFood(0, offer);  // nothing is written for this
    TutorialController::isOff = true;
    TutorialController::ShowTutCusGoal(offer);
    EXPECT_EQ(offers, 3);
  });
}

TEST(Tutorial, EveryRestaurantExplainsEveryFailure) {
  for (int restaurant = 1; restaurant <= 6; ++restaurant) {
    Play play;
    play.Run([=] {
      LevelRun::Start(restaurant, 8);
      TutorialController::isOff = false;
      int offers = 0;
      Action<> offer = [&] { ++offers; };
      // The seven kinds of failure share one counter, so each has to call the offer exactly once.
      const std::function<void()> failures[] = {
          [&] {
            TutorialController::ShowTutLevelBurn({-3, -1, 0}, offer);
          },
          [&] {
            TutorialController::ShowTutLevelTrash({-3, -1, 0}, offer);
          },
          [&] {
            TutorialController::ShowTutLevelCusLeave({-3, 2, 0}, offer);
          },
          [&] { TutorialController::ShowTutTimeGoal(offer); },
          [&] { TutorialController::ShowTutCusGoal(offer); },
          [&] { TutorialController::ShowTutTimeFood(1, offer); },
          [&] { TutorialController::ShowTutCusFood(3, offer); },
      };
      int explained = 0;
      for (const auto& fail : failures) {
        fail();
        Driver::Wait(1);
        // The explanation is open and the offer still waits, so the count stands where the last
        // failure left it. The press closes it and adds one, from 0 up to 7.
        EXPECT_EQ(offers, explained) << restaurant;
        Driver::Press({0, -400});
        EXPECT_EQ(offers, ++explained) << restaurant;
      }
    });
  }
}
