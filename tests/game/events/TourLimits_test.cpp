// What the tours must not sell, offer or count.
#include <climits>

#include "engine/time/Time.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataGoldenTicket.h"
#include "game/data/DataHeartEvent.h"
#include "game/data/HeartManager.h"
#include "game/data/tables/TableStageEvents.h"
#include "game/events/stages/photos/PhotoAlbumManager.h"
#include "game/events/stages/tours/EventHearts.h"
#include "game/events/stages/tours/EventTulipAPIManager.h"
#include "game/events/stages/tours/EventWTManagers.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/MapButton.h"
#include "game/ui/popups/UIConstants.h"
#include "tests/game/Player.h"

using GamePlay::GamePlayManager;
using Tulip = EventTulip::APIManager;

// Waits before the tap as well as after it, so that neither the tap nor the check that follows
// meets a screen that is still changing.
static void TapAndWait(const std::string& button) {
  Driver::Until(button, 20);
  Driver::Wait(1);
  Driver::Tap(button);
  Driver::Wait(1);
}

// Both tours go through the same steps, and only the names and the hearts differ. A case refers to
// the event's hearts instead of copying them, so taking one below changes what the game itself
// counts.
TEST(EventHearts, AreNotSoldAfterTheEnd) {
  struct Case {
    const char *event, *button;
    std::string popup, counter;
    const EventHearts& hearts;
  };
  for (const Case& one :
       {Case{"world_tour", "UIMap/btnWorldTour", "UIWorldTour", "UIBuyHeartWT", EventWT::kHearts},
        Case{"tulip", "UIMap/btnTulip", "UIEventTulip", "UIBuyHeartTulip", EventTulip::kHearts}}) {
    SCOPED_TRACE(one.event);
    DuringEvent event(one.event);
    event.Run([&] {
      DataManager::Get().SetGem(100);
      // Full hearts cannot be bought anyway, so one has to be missing for the end of the event to
      // be what stops the sale.
      one.hearts.grows.Take();
      TapAndWait(one.button);
      TapAndWait(one.popup + "/btnAddHeart");
      constexpr int64_t kTwoDays = 172'800'000;
      // Two days are 2 x 86,400,000 ms. Both clocks move by the same amount, so the distance
      // between them stays as it was. The counter is already open by now, which means the purchase
      // itself has to look at the time, not only the way to it.
      Time::SetWallClocks(Time::TrustedMillis() + kTwoDays, Time::DeviceMillis() + kTwoDays);
      Driver::Tap(one.counter + "/btnBuy");
      Driver::Wait(2);
      EXPECT_EQ(CurrencyManager::GetGem(), 100);
      EXPECT_FALSE(Driver::IsShown(one.counter));
      EXPECT_FALSE(Driver::IsShown(one.popup + "/btnAddHeart"));
      EXPECT_EQ(Driver::TextOf(one.popup + "/txtTimeHeart"), "Ended");
    });
  }
}

// Two events that have been played to their end while their time still runs: the tulip's pack and
// the tour's hearts must both disappear from sale.
TEST(EventHearts, AreNotSoldWhenNothingIsLeftToPlay) {
  DuringEvent event("world_tour");
  event.server.Steer(R"({"events": {"tulip": {}}})");
  event.Run([] {
    using Tour = EventWT::EventManagers;
    DataManager& saved = DataManager::Get();
    // The button has to be there first, or its absence further down would prove nothing.
    EXPECT_TRUE(WaitFor([] { return Driver::IsShown("UIMap/btnTulipPack"); }));
    // Stages count from 0, so the last one is the maximum less one. It is set before the level
    // because the next line takes its number from the stage that is now the current one.
    saved.tulip.SetInt("stg", Tulip::GetMaxStage() - 1);
    saved.tulip.SetInt("lv", Tulip::GetCurrentStageData()->level_to);  // its gift waits
    MapButton::RefreshAll();
    EXPECT_FALSE(Driver::IsShown("UIMap/btnTulipPack"));

    EventWT::kHearts.grows.Take();
    // A new tour begins at level 1, so one more than maxLevel means that each stop has been
    // climbed. With a heart taken above, it is not fullness that hides the button.
    saved.worldTour.SetInt("level", Tour::data->maxLevel + 1);
    saved.worldTour.SetInt("buy_vip", 1);
    TapAndWait("UIMap/btnWorldTour");
    EXPECT_FALSE(Driver::IsShown("UIWorldTour/btnAddHeart"));
    constexpr int kLives = 2;  // the pass brings them at the third stop
    EXPECT_TRUE(Tour::SetClaimVip(kLives));
    // The gift of unlimited time, 3600 s with 5 s of tolerance, goes to the restaurants' hearts,
    // since the tour has no more stops on which to use it.
    EXPECT_NEAR(HeartManager::GetUnlimitTime(), 3600, 5) << "of the restaurants";
  });
}

TEST(Tulip, ItsPackWaitsForItsKitchen) {
  DuringEvent event("tulip");
  // The event itself is announced as usual. It is the files of its restaurant that are answered
  // with 404, up to 99 times, so that trying again does not help.
  event.server.Steer(
      R"({"faults": [{"path": "/files/packages/restaurant101*", "status": 404, "times": 99}]})");
  event.Run([&] {
    // Shows that the event is running, so the hidden buttons below come from the kitchen and not
    // from a missing event.
    ASSERT_GT(Tulip::GetTimeRemainEvent(), 0);
    EXPECT_FALSE(Driver::IsShown("UIMap/btnTulip"));
    EXPECT_FALSE(Driver::IsShown("UIMap/btnTulipPack"));
    event.server.Steer(R"({"faults": []})");
    // Once the files can be had, asking for the event again is enough to bring the button, without
    // a new start of the game.
    Tulip::GetEventData();
    EXPECT_TRUE(WaitFor([] { return Driver::IsShown("UIMap/btnTulipPack"); }));
  });
}

TEST(WorldTour, OnlyItsStopsCountForItAndTheyLeadNowhereElse) {
  DuringEvent event("world_tour");
  event.server.Steer(R"({"events": {"golden_pass": {}, "chef_race": {}}})");
  event.Run([] {
    // The same popup serves the tour's stops and the ordinary levels, so one check with an
    // opposite expectation covers both. The two seconds give entries that come late the time to
    // appear.
    auto expectEntries = [](bool areShown) {
      Driver::Wait(2);
      for (const char* entry : {"txtPoints", "btnPhotoPuzzle", "rootStart"})
        EXPECT_EQ(Driver::IsShown(std::string("UILevelGoal/") + entry), areShown) << entry;
    };
    PhotoAlbum::PhotoAlbumManager::SetFirstPhotoData(1);
    DataManager::Get().common.SetChefRaceEventTutorial(1);
    // Puts a known stop at the foot of the ladder, whatever was drawn for it.
    EventWT::EventManagers::listLevel[0] = {.hotelId = 2, .level = 3};
    TapAndWait("UIMap/btnWorldTour");
    TapAndWait("UIWorldTour/btnPlay");
    expectEntries(false);
    TapAndWait("UILevelGoal/btnClose");

    // Only the goal's popup was closed, so the tour's still lies beneath. The level opened here
    // must nevertheless count as an ordinary one, both in what its popup shows and in the mode it
    // is played in.
    UIMap::OpenLevelGoal(25);  // by whatever road, above the tour
    expectEntries(true);
    TapAndWait("UILevelGoal/btnPlay");
    EXPECT_EQ(GamePlayManager::currentMode, GamePlay::LevelModeType::Normal);
  });
}

TEST(Events, OpenWhateverNumbersADamagedGameHolds) {
  DuringEvent event("tulip");
  event.server.Steer(R"({"events": {"golden_pass": {}, "world_tour": {}}})");
  event.Run([] {
    // Closes everything first, so that the texts and buttons read afterwards belong to the popup
    // just opened and not to one from the round before.
    auto open = [](const char* popup) {
      PopupManager::Instance().CloseAllPopups();
      Driver::Wait(0.1);
      PopupManager::Instance().OpenPopup(popup);
      Driver::Wait(2);
    };
    DataManager& saved = DataManager::Get();
    for (int number : {INT_MIN, INT_MAX}) {
      SCOPED_TRACE(number);
      saved.goldenTicket.SetAnimLevel(number);
      saved.goldenTicket.SetAnimCurrentScore(number);
      open(UIConstants::UIGoldenTicket);
      EXPECT_EQ(Driver::TextOf("progressBar/txtLevel"), "1");
      EXPECT_FALSE(Driver::IsShown("UIGoldenTicket/preventTouch"));

      saved.tulip.SetInt("stg", 1);
      saved.tulip.SetInt("lv", number);
      open(UIConstants::UIEventTulip);
      // The second stage ends with level 8. A number below the range is shown as 0 and one above
      // it as 8, so INT_MIN gives "0/8" and INT_MAX "8/8".
      EXPECT_EQ(Driver::TextOf("UIEventTulip/txtProgress"), number < 0 ? "0/8" : "8/8");

      saved.worldTour.SetInt("level", number);
      open(UIConstants::UIWorldTour);
      // A level far below the first can still be played, while one far above the last leaves no
      // stop to play.
      EXPECT_EQ(Driver::IsShown("UIWorldTour/btnPlay"), number < 0);
    }
  });
}

TEST(EventHearts, KeepTheirPaceAfterMoreSecondsThanAnIntegerHolds) {
  EngineTest engine;
  const GrowsBack& hearts = EventWT::kHearts.grows;
  hearts.setCount(INT_MIN);
  // 36,500 days are 3,153,600,000 s, more than the 2,147,483,647 an int holds. They are also
  // exactly 1,752,000 times the 1800 s a heart takes, so nothing of a started interval is left
  // over and about 1800 s are expected.
  hearts.saved()->SetString(GrowsBack::TimeRecoverKey, DateTime::Now().AddDays(-36500).ToString());
  hearts.Update();
  EXPECT_NEAR(hearts.SecondsLeft(), 1800, 1);
}
