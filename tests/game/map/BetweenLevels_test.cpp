// The way from one level to the next: how long it takes, and what comes on it.
#include <gtest/gtest.h>

#include "engine/canvas/CanvasGroup.h"
#include "engine/device/DeviceLog.h"
#include "engine/time/Time.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/monetisation/offers/PiggyBankManager.h"
#include "tests/game/Player.h"
#include "tests/game/level_screens/InLevel.h"

using GamePlay::GamePlayManager;

namespace {

// As soon as it answers.
void TapAtOnce(const std::string& button) {
  // Tries again until the tap goes through. A button that is not shown yet gives false, and one
  // that refuses the tap makes the driver throw, which counts as "not yet" too. Only when the wait
  // runs out does the test fail, with the button's name.
  EXPECT_TRUE(WaitFor([&] {
    try {
      if (!Driver::IsShown(button)) return false;
      Driver::Tap(button);
      return true;
    } catch (const DriverError&) {
      return false;
    }
  })) << button;
}

// The scene alone is not enough, as the loading screen can still lie over it.
bool IsOnMap() { return GameUtils::InSceneMap() && !Driver::IsShown("UILoading"); }

}  // namespace

TEST(BetweenLevels, AQuickPlayerIsSoonInTheNextOne) {
  InLevelOf(1, 7, [](GamePlayManager& level) {
    double won = Time::RealNow();
    level.HandleGameWin();
    PiggyBankManager::cachedScore = 5;
    TapAtOnce("UIGameWin/btnGreat");
    TapAtOnce("UILevelGoal/btnPlay");
    // The clock stops only when the level runs and countCusCreat has left zero, not when the scene
    // has merely changed.
    ASSERT_TRUE(WaitFor([&] { return level.IsInGame() && level.countCusCreat > 0; }));
    EXPECT_LT(Time::RealNow() - won, 12.2);
  });
}

TEST(BetweenLevels, ButtonsCanBeTappedAsSoonAsTheyAreThere) {
  InLevelOf(1, 7, [](GamePlayManager& level) {
    level.HandleGameWin();
    TapAtOnce("UIGameWin/btnGreat");
    ASSERT_TRUE(WaitFor(&IsOnMap));
    auto* buttons = Driver::Find("UIMap/uiBot")->GetComponent<CanvasGroup>();
    // The buttons fade in. From half their opacity on they have to take a tap, so the wait ends
    // there and not at the full value.
    ASSERT_TRUE(WaitFor([=] { return buttons->alpha > 0.5f; }, 3));
    Driver::Tap("UIMap/btnPlay2");  // a star is still on its way
    Driver::Wait(0.6);
    EXPECT_TRUE(Driver::IsShown("UILevelGoal"));
  });
}

TEST(BetweenLevels, WhatOpensByItselfOnTheMapAnswersOnceItHasOpened) {
  InLevelOf(1, 7, [](GamePlayManager& level) {
    level.HandleGameWin();
    TapAtOnce("UIGameWin/btnGreat");
    ASSERT_TRUE(WaitFor([] { return Driver::IsShown("UILevelGoal"); }));
    Driver::Wait(0.5);
    EXPECT_TRUE(Driver::Find("UILevelGoal/btnPlay")->GetComponent<Button>()->CountsAt({}));
  });
}

TEST(BetweenLevels, AnAdvertComesBeforeTheFirstButton) {
  InLevelOf(1, 20, [](GamePlayManager& level) {
    Device::Steer("consent", "ok");
    Device::Steer("advert", "ok");
    AllAdsManager::Instance().DoStart();
    Driver::Wait(2);
    // Counted before the win, so that an advert shown earlier is not taken for the one after the
    // level.
    int shown = DeviceLog::Count("advert", "show");
    level.HandleGameWin();
    TapAtOnce("UIGameWin/btnGreat");
    ASSERT_TRUE(WaitFor(&IsOnMap));
    ASSERT_TRUE(WaitFor([=] { return DeviceLog::Count("advert", "show") > shown; }, 3));
    // Once the advert has been shown the bottom buttons are still all but transparent and no popup
    // is open. Six seconds later they must have faded in completely.
    EXPECT_LT(Driver::Find("UIMap/uiBot")->GetComponent<CanvasGroup>()->alpha, 0.05f);
    EXPECT_TRUE(PopupManager::Instance().IsNoActivePopup());
    Driver::Wait(6);
    EXPECT_EQ(Driver::Find("UIMap/uiBot")->GetComponent<CanvasGroup>()->alpha, 1);
  });
}

TEST(BetweenLevels, WhoFindsTheGameOpenTheNextDayArrivesAnew) {
  GameServer server;
  Phone phone(server, 40);  // far enough for the event
  phone.RunEngine([] { OpenSecondRestaurant(24); });
  phone.Run([&] {
    Arrive();
    WaitForQuietMap();
    EXPECT_FALSE(Driver::IsShown("UIMap/btnWorldTour"));
    // Two absences are compared. After 60,000 ms, a minute, no daily bonus may come; after another
    // 86,400,000 ms, a whole day, it must. The event is switched on during the first absence, and
    // its button is looked for after the second.
    App::onPause(true);
    server.Steer(R"({"events": {"world_tour": {"hours": 48}}})");
    Time::ShiftDeviceClock(60'000);
    App::onPause(false);
    Driver::Wait(5);
    EXPECT_FALSE(Driver::IsShown("UIDailyBonus")) << "back after a minute";
    App::onPause(true);
    Time::ShiftDeviceClock(86'400'000);
    App::onPause(false);
    EXPECT_TRUE(WaitFor([] { return Driver::IsShown("UIDailyBonus"); }, 10));
    EXPECT_TRUE(WaitFor([] { return Driver::Find("UIMap/btnWorldTour"); }, 10)) << "what has begun overnight";
  });
}
