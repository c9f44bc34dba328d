/*
 * Checks which lesson is due on the map, how it moves through its steps and when it is saved as
 * done. Tests of the mechanics replace the table by way of ArriveWith, start a lesson through
 * TutorialMapManager and let Lessons::Follow make the taps. Others play the lessons of the real
 * table or compare that table with what the game contains. In both kinds, the number saved under a
 * lesson's key tells whether it was finished, and a second Run with the same Play still finds it.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/app/Driver.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/sound/Sound.h"
#include "game/core/device/AudioConstant.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/DataTutorial.h"
#include "game/data/tables/TableManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/MapButton.h"
#include "game/map/MapController.h"
#include "game/map/StarGiftManager.h"
#include "game/map/TutorialMapManager.h"
#include "game/progression/upgrades/UpgradeConfig.h"
#include "game/progression/upgrades/UpgradeManager.h"
#include "game/ui/lessons/TutorialGetPosition.h"
#include "game/ui/popups/UIConstants.h"
#include "tests/Play.h"
#include "tests/game/Player.h"
#include "tests/game/map/Greeted.h"
#include "tools/robot/hands/Lessons.h"

namespace {

// The level is the number of levels won in restaurant 1, so the next one to play is one higher:
// after 6, the level goal opens for level 7. The gems are fixed at 5 so that a test can tell
// whether any were spent.
void HaveWon(Play& play, int level, int coins = 0) {
  play.RunEngine([=] {
    DataManager::Get().GetDataMap(1).SetLevel(level);
    DataManager::Get().SetCoin(1, coins);
    DataManager::Get().SetGem(5);
    HaveBeenGreeted();
  });
}

// The map without lessons of its own, and with the given ones.
void ArriveWith(std::vector<TutorialData> rows) {
  // The order matters. A lesson that has already begun is dropped and the table emptied before the
  // wait, so that no real lesson can start while the map settles. The given rows go in last, when
  // the map is quiet.
  Driver::Until("UIMap/btnPlay2", 30);
  TutorialMapManager::Instance().ResetAll();
  TableManager::Instance().tableTutorialMap->configs.clear();
  Driver::Wait(2.5);
  TableManager::Instance().tableTutorialMap->configs = std::move(rows);
}

// The tests use a level of -1 for rows that they start by key. Fields not set here keep their
// defaults and are changed on the returned row.
TutorialData Row(const char* key, TUTORIAL_LOCATION location, int level,
                 std::vector<TutorialStep> steps = {}) {
  TutorialData row;
  row.save_key = key;
  row.res_id = 1;
  row.location = location;
  row.level_show = level;
  row.steps = std::move(steps);
  return row;
}

TutorialStep PointAt(const char* target) {
  TutorialStep step;
  step.obj_focus = target;
  step.w_focus = step.h_focus = 100;
  return step;
}

int Done(const char* key) { return DataManager::Get().tutorial.GetInt(key); }

}  // namespace

TEST(Tutorials, TheFirstOneThatAppliesAndIsNotDoneIsDue) {
  Play play;
  HaveWon(play, 3);
  play.Run([] {
    TutorialData open = Row("open", TUTORIAL_LOCATION::MAP, 4);
    open.check_unlock = 1;  // applies from the level before on
    ArriveWith({Row("goal", TUTORIAL_LOCATION::LEVEL_GOAL, 3), Row("at3", TUTORIAL_LOCATION::MAP, 3),
                Row("at4", TUTORIAL_LOCATION::MAP, 4), open});
    auto& lessons = TutorialMapManager::Instance();
    // Resets before asking, so that the lesson found by the previous call does not count. The key
    // is read only when a lesson is due, since there is no current one otherwise.
    auto due = [&](int level) {
      lessons.ResetAll();
      bool isDue = lessons.IsTutorialTrigger(TUTORIAL_LOCATION::MAP, level, 1);
      EXPECT_EQ(isDue, lessons.GetCurrent() != nullptr);
      EXPECT_FALSE(lessons.IsRunning()) << "it waits for its turn";
      return isDue ? lessons.GetCurrent()->save_key : "";
    };
    // A level of -1 stands for the saved progress, here 3. "goal" is first in the table but
    // belongs to another place, so "at3" is found.
    EXPECT_EQ(due(-1), "at3");
    // Both "at4" and "open" apply at level 4, and the earlier row wins. At 7 the rows for one
    // exact level are out, while "open" still applies.
    EXPECT_EQ(due(4), "at4");
    EXPECT_EQ(due(7), "open");
    for (const char* key : {"at3", "open"}) DataManager::Get().tutorial.SetInt(key, 1);
    EXPECT_EQ(due(-1), "");
    // CheckCustomTut refuses a lesson that is done. CheckCustomTut2 accepts it again and refuses
    // just the key that is not in the table.
    EXPECT_FALSE(lessons.CheckCustomTut("at3"));
    EXPECT_FALSE(lessons.CheckCustomTut2("unknown"));
    EXPECT_TRUE(lessons.CheckCustomTut2("at3"));
  });
}

TEST(Tutorials, NobodyIsStuckWhenATargetIsNotThere) {
  Play play;
  HaveWon(play, 3);
  play.Run([] {
    // Nobody taps during the wait, although the second step has a real target. The missing first
    // target must therefore end the lesson as a whole, save it and call back once.
    ArriveWith({Row("lost", TUTORIAL_LOCATION::UPGRADE, -1, {PointAt("nowhere"), PointAt("map_play")})});
    int finished = 0;
    EXPECT_TRUE(TutorialMapManager::Instance().CheckCustomTut("lost", [&] { ++finished; }));
    Driver::Wait(3);
    EXPECT_EQ(finished, 1);
    EXPECT_EQ(Done("lost"), 1);
    // The map has to take taps again after the lesson has gone.
    Driver::Tap("UIMap/btnPlay2");
  });
}

TEST(Tutorials, ALessonThatItsLastTapBringsAlongTakesOver) {
  Play play;
  HaveWon(play, 6);
  play.Run([] {
    TutorialStep first = PointAt("map_play");
    // With 6 levels won, this action opens the goal of level 7, the very place and level of
    // "inner". One tap thus ends one lesson and begins another, and finishing "outer" must not
    // wipe out "inner".
    first.action_name = "open_level_goal";
    ArriveWith({Row("outer", TUTORIAL_LOCATION::UPGRADE, -1, {first}),
                Row("inner", TUTORIAL_LOCATION::LEVEL_GOAL, 7,
                    {PointAt("boost_instant_cook"), PointAt("level_goal_play")})});
    TutorialMapManager::Instance().CheckCustomTut("outer");
    Lessons::Follow();
    // The tap reaches the target through the lesson, and the click must not be heard twice.
    EXPECT_EQ(std::ranges::count(Sound::Playing(), AudioConstant::Sound_Button), 1);
    EXPECT_TRUE(TutorialMapManager::Instance().IsShowingTut("inner"));
    EXPECT_EQ(Done("outer"), 1);
    Lessons::Follow();
    EXPECT_EQ(Done("inner"), 0) << "its second step is still to come";
    Lessons::Follow();
    EXPECT_EQ(Done("inner"), 1);
  });
}

TEST(Tutorials, AStepThatGoesOnByItselfLeavesTheNextLessonAlone) {
  Play play;
  HaveWon(play, 3);
  play.Run([] {
    TutorialStep passing = PointAt("map_play");
    // The step's delay of 1 is still running when "other" takes over after 0.5. The second wait
    // goes on to 1.5, past its end, and by then it must not push on the step of "other".
    passing.auto_next_step = 1;
    passing.delay_show = 1;
    ArriveWith({Row("passing", TUTORIAL_LOCATION::UPGRADE, -1, {passing, PointAt("map_play")}),
                Row("other", TUTORIAL_LOCATION::UPGRADE, -1, {PointAt("map_play")})});
    TutorialMapManager::Instance().CheckCustomTut("passing");
    Driver::Wait(0.5);
    TutorialMapManager::Instance().CheckCustomTut("other");
    Driver::Wait(1);
    EXPECT_TRUE(TutorialMapManager::Instance().IsShowingTut("other"));
    EXPECT_EQ(Done("other"), 0) << "nobody has tapped yet";
  });
}

TEST(Tutorials, WhoeverWaitsForALessonIsToldAlsoWhenTheNextOneBeginsAtOnce) {
  Play play;
  HaveWon(play, 3);
  play.Run([] {
    TutorialData first = Row("first", TUTORIAL_LOCATION::UPGRADE, -1, {PointAt("map_play")});
    first.end_tut_action = 1;
    // "next" applies at level 3, the saved progress, so it begins with the same tap that ends
    // "first".
    ArriveWith({first, Row("next", TUTORIAL_LOCATION::MAP, 3, {PointAt("map_play")})});
    MapController::Instance()->isInitAutoPopup = false;
    int finished = 0;
    TutorialMapManager::Instance().CheckCustomTut("first", [&] { ++finished; });
    Lessons::Follow();
    EXPECT_TRUE(TutorialMapManager::Instance().IsShowingTut("next"));
    // The callback belongs to "first" and must be called although "next" has taken its place;
    // otherwise whoever waits for it would wait forever.
    EXPECT_EQ(finished, 1);
  });
}

TEST(Tutorials, WhatANoticeCoveredIsToldAfterwards) {
  Play play;
  HaveWon(play, 3);
  play.Run([] {
    ArriveWith({Row("play", TUTORIAL_LOCATION::MAP, 3, {PointAt("map_play")})});
    TutorialMapManager::Instance().CheckCustomTut("play");
    Driver::Wait(0.5);
    // The notice opens over the running lesson. However long it stays, the covered lesson must not
    // be saved as done, or the player would miss it.
    PopupManager::Instance().OpenPopup(UIConstants::UIMsgBox);
    Driver::Wait(4);
    EXPECT_EQ(Done("play"), 0);
    PopupManager::Instance().CloseAllPopups();
    // Closing the popups does not count as a return to the map here: the interface is shown and
    // the automatic popups are checked by hand, which gives the lesson its turn again.
    UIMap::Instance()->ShowUI();
    PopupManager::Instance().CheckShowMapAutoPopup();
    ASSERT_TRUE(WaitFor(&Lessons::IsShown, 5));
    Driver::Wait(3);
    Lessons::Follow();
    EXPECT_EQ(Done("play"), 1);
  });
}

TEST(Tutorials, ANewPlayerIsLedIntoTheSecondLevel) {
  Play play;
  HaveWon(play, 1);
  play.Run([] {
    StarGiftManager::needPlayAnim = true;  // a star flies, and the buttons have faded for it
    Driver::Until("UIFocusHelper/area1", 30);
    Driver::Wait(1.2);
    EXPECT_EQ(Driver::Find("UIMap/uiBot")->GetComponent<CanvasGroup>()->alpha, 1) << "Play cannot be seen";
    Lessons::Follow();
    Driver::Wait(5);
    ASSERT_TRUE(GamePlay::GamePlayManager::Instance());
    EXPECT_EQ(GamePlay::GamePlayManager::currentLevel, 2);
    EXPECT_FALSE(Driver::IsShown("UILevelGoal")) << "what waited on the map does not follow";
  });
  // The second run starts from what the first one saved.
  play.Run([] {
    Driver::Until("UIMap/btnPlay2", 30);
    EXPECT_EQ(Lessons::FollowAll(), 0) << "it is told once";
  });
}

TEST(Tutorials, TheFirstUpgradeIsBoughtDeliveredAndClaimed) {
  Play play;
  // 400 coins pay for the upgrade. The pan goes from level 1 to 2, and the gems must still be the
  // 5 that HaveWon set.
  HaveWon(play, 4, 400);
  play.Run([] {
    Driver::Until("UIFocusHelper/area1", 30);
    Lessons::FollowAll();
    EXPECT_EQ(UpgradeManager::GetUpgradeData("pan")->level, 2);
    EXPECT_EQ(CurrencyManager::GetGem(), 5) << "the first delivery is free";
    for (const char* key : {"first_upgrade", "delivery1", "delivery2"}) EXPECT_EQ(Done(key), 1) << key;
  });
}

// There is a moment for it while the won star flies.
TEST(Tutorials, WhoHasBoughtAnUpgradeIsNotShownHow) {
  Play play;
  HaveWon(play, 4, 400);
  play.Run([] {
    StarGiftManager::needPlayAnim = true;
    Driver::Until("UIMap/btnUpgrade", 30);
    // Taps are blocked until this cover is gone, and the tap on Upgrade has to come before the
    // lesson does.
    ASSERT_TRUE(WaitFor([] { return !Driver::IsShown("UIMap/preventTouch"); }));
    Driver::Tap("UIMap/btnUpgrade");
    Driver::Wait(1);
    Driver::Tap("UIUpgrade/btnUpgrade");
    Lessons::FollowAll();  // until it is delivered
    EXPECT_EQ(UpgradeManager::GetUpgradeData("pan")->level, 2);
    // Back on the map, a lesson on upgrades that still counted as due would show within the two
    // seconds.
    Driver::Tap("UIUpgrade/btnClose");
    Driver::Wait(2);
    EXPECT_FALSE(Lessons::IsShown());
  });
}

TEST(Tutorials, TheTableNamesOnlyWhatExists) {
  Play play;
  play.Run([] {
    for (const TutorialData& row : TableManager::Instance().tableTutorialMap->configs) {
      SCOPED_TRACE(row.save_key);
      EXPECT_FALSE(row.steps.empty());
      for (const TutorialStep& step : row.steps) {
        if (!step.action_name.empty()) {
          EXPECT_TRUE(TutorialMapManager::GetActionStep(step.action_name));
        }
        // A term without a text comes back unchanged, so getting the term itself means that the
        // text is missing. Steps without a bubble show none and are left out.
        std::string term = "Tutorial/" + step.key_multi;
        if (step.show_bubble == 1) {
          EXPECT_NE(I18nExtension::GetTextI18n(term), term);
        }
      }
    }
  });
}

TEST(Tutorials, AButtonIsExplainedSoonAfterItHasCome) {
  OnMap([] {
    // A copy is filtered, so the game's table stays whole. What remains are rows that apply from
    // the level before on and point at a button first.
    auto rows = TableManager::Instance().tableTutorialMap->configs;
    std::erase_if(rows, [](const TutorialData& row) {
      return row.check_unlock != 1 || !row.steps[0].obj_focus.starts_with("btn_");
    });
    for (const TutorialData& row : rows) {
      SCOPED_TRACE(row.save_key);
      auto isButtonThereAfter = [&](int won) {
        // A row of restaurant 2 needs that restaurant unlocked and the first one at 40 levels; for
        // the others, restaurant 2 is locked and empty.
        DataManager::Get().SetUnLock(2, row.res_id == 2);
        DataManager::Get().SetLevel(1, row.res_id == 2 ? 40 : won);
        DataManager::Get().SetLevel(2, row.res_id == 2 ? won : 0);
        MapButton::RefreshAll();
        return TutorialGetPosition::Find(row.steps[0].obj_focus) != nullptr;
      };
      // For a row shown at level 10, the button must be there after 9 won levels and not yet after
      // 5. So it is neither explained before it exists nor long after it has come.
      EXPECT_TRUE(isButtonThereAfter(row.level_show - 1));
      EXPECT_FALSE(isButtonThereAfter(std::max(0, row.level_show - 5)));
    }
  });
}

// Whoever has spent everything is not led into a purchase and left there.
TEST(Tutorials, TheFirstUpgradeLetsGoOfAPlayerWithoutCoins) {
  Play play;
  // No coins are given, so the upgrade cannot be paid for and the pan must stay at level 1.
  HaveWon(play, 4);
  play.Run([] {
    Driver::Until("UIFocusHelper/area1", 30);
    Lessons::FollowAll();
    EXPECT_EQ(UpgradeManager::GetUpgradeData("pan")->level, 1);
    // Whether the offer to convert is open on top is left to the game, so each popup is closed
    // only if it is shown, the upper one first.
    for (const char* close : {"UIUpgradeConvert/btnClose", "UIUpgrade/btnClose"}) {
      if (Driver::IsShown(close)) Driver::Tap(close);
      Driver::Wait(1);
    }
    Lessons::FollowAll();  // the next one, which opens the awards
    Driver::Tap("UIAchievement/btnClose");
    Driver::Wait(1);
    Driver::Tap("UIMap/btnPlay2");
  });
}
