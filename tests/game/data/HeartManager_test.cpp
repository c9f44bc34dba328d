/*
 * Drives lives, free periods and their notification by moving the clock and reading back the saved
 * state. A test writes the lives and the start of the current wait into DataCurrency, or loses
 * lives through Minus, then moves time with App::Step or SetClock and calls Update, which turns
 * the time gone by into lives. Waiting brings no more than five lives, and an empty start means
 * that none is on its way. The last test follows BoostManager instead, through the events it sends
 * as a free boost begins and ends.
 */
#include "game/data/HeartManager.h"

#include <gtest/gtest.h>

#include <climits>

#include "engine/device/Device.h"
#include "engine/device/NotificationService.h"
#include "engine/time/Time.h"
#include "game/core/EventManager.h"
#include "game/data/BoostManager.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/GameRewardItem.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableManager.h"
#include "game/events/stages/tours/EventHearts.h"
#include "tests/Play.h"

static DataCurrency& Saved() { return DataManager::Get().currency; }
static DateTime Today(int hour, int minute) {
  return DateTime::Now().Date().AddSeconds(hour * 3600 + minute * 60);
}
// The shift is relative to what the clock says now, so it can be called again and again, forwards
// or back.
static void SetClock(DateTime time) { Time::ShiftDeviceClock(time - DateTime::Now()); }

TEST(HeartManager, LivesComeBackByTheClock) {
  // Lives come back one per 30 minutes: 65 minutes bring 2 lives to 4 and use 5 minutes of the
  // next wait, so 25:00 is left. A start six hours ahead gives no life but a fresh wait of 30:00.
  struct {
    int lives, minutesAgo, livesAfter;
    const char* clock;  // what is left of the next life; empty when none is on its way
  } cases[] = {
      {2, 65, 4, "25:00"}, {4, 180, 5, ""},       {2, 29, 2, "01:00"},
      {3, 60, 5, ""},      {2, -360, 2, "30:00"}, {5, 90, 5, "-"},
  };
  EngineTest engine;
  HeartManager::Init();
  for (const auto& row : cases) {
    Saved().SetHearts(row.lives);
    Saved().SetString(HeartManager::TimeRecoverKey,
                      DateTime::Now().AddSeconds(-60 * row.minutesAgo).ToString());
    HeartManager::Update();
    std::string what =
        std::to_string(row.lives) + " lives, " + std::to_string(row.minutesAgo) + " minutes ago";
    EXPECT_EQ(HeartManager::GetHeart(), row.livesAfter) << what;
    if (row.clock == std::string("-")) continue;
    bool isOnItsWay = !Saved().GetString(HeartManager::TimeRecoverKey).empty();
    EXPECT_EQ(isOnItsWay ? GameUtils::GetTimeStringFormat3(HeartManager::GetTimeRecoverTimeLeft()) : "",
              row.clock)
        << what;
  }
}

// Six hours west, by the device's own clock; each life still takes its half hour.
TEST(HeartManager, AJourneyDoesNotStopTheLives) {
  EngineTest engine;
  HeartManager::Init();
  for (int i = 0; i < 3; ++i) HeartManager::Minus();
  App::Step(600);
  SetClock(DateTime::Now().AddSeconds(-6 * 3600));
  for (int lives = 2; lives < 5; ++lives) {
    EXPECT_EQ(HeartManager::GetHeart(), lives);
    // On the first pass the saved start lies ahead of the clock, and this call begins the wait
    // anew; the 1801 seconds that follow are then enough for one life.
    HeartManager::Update();
    App::Step(1801);
    HeartManager::Update();
  }
  EXPECT_TRUE(HeartManager::IsFull());
}

TEST(HeartManager, AMissingOrUnreadableStartFillsTheLives) {
  EngineTest engine;
  HeartManager::Init();
  for (const char* start : {"", "yesterday"}) {
    Saved().SetHearts(1);
    Saved().SetString(HeartManager::TimeRecoverKey, start);
    HeartManager::Update();
    EXPECT_TRUE(HeartManager::IsFull()) << start;
    EXPECT_EQ(Saved().GetString(HeartManager::TimeRecoverKey), "");
  }
}

TEST(HeartManager, ALostLifeStartsTheClockOnce) {
  EngineTest engine;
  EXPECT_EQ(HeartManager::GetHeart(), 5);
  HeartManager::Minus();
  App::Step(600);
  // The second loss must not restart the wait: 600 of 1800 seconds are gone, so 1200 are left.
  HeartManager::Minus();
  EXPECT_EQ(HeartManager::GetHeart(), 3);
  EXPECT_EQ(HeartManager::GetTimeRecoverTimeLeft(), 1200);
  for (int i = 0; i < 5; ++i) HeartManager::Minus();
  EXPECT_EQ(HeartManager::GetHeart(), 0);
  EXPECT_FALSE(HeartManager::CanPlay());
  HeartManager::AddHeart(INT_MAX);
  EXPECT_EQ(HeartManager::GetHeart(), INT_MAX);
}

TEST(HeartManager, AGivenLifeIsNotLostOnWhoIsFull) {
  EngineTest engine;
  HeartManager::Init();
  GameUtils::SaveGameRewardItem({RewardType::HEART, 2});
  EXPECT_EQ(HeartManager::GetHeart(), 7);
  HeartManager::Minus();
  // Two hours would be worth four lives to somebody below five.
  App::Step(7200);
  HeartManager::Update();
  EXPECT_EQ(HeartManager::GetHeart(), 6) << "above the most none comes back";
}

TEST(HeartManager, UnlimitedLivesCostNothingAndAddUpWhateverIsBought) {
  EngineTest engine;
  ASSERT_TRUE(TableManager::Instance().Init());
  Saved().SetHearts(0);
  const RewardType kinds[] = {RewardType::InfiniteLives, RewardType::HEART_WT, RewardType::HEART_TULIP};
  // Each kind keeps its own sum, 24 + 2 + 24 = 50 hours, and not one shared total of 150.
  for (RewardType kind : kinds)
    for (int hours : {24, 2, 24}) GameUtils::SaveGameRewardItem({kind, hours * 3600});
  EXPECT_EQ(HeartManager::GetUnlimitTime(), 50 * 3600);
  EXPECT_EQ(EventWT::HeartEventManager::GetUnlimitTime(), 50 * 3600);
  EXPECT_EQ(EventTulip::HeartEventManager::GetUnlimitTime(), 50 * 3600);
  EXPECT_TRUE(HeartManager::CanPlay());
  Saved().SetHearts(2);
  HeartManager::Minus();
  EXPECT_EQ(HeartManager::GetHeart(), 2);
}

TEST(HeartManager, TheNotificationSparesTheNight) {
  struct {
    int hour, minute;  // now
    int lives, unlimited;
    const char* delivery;  // day and time; empty for none
  } cases[] = {
      {12, 0, 0, 0, "+0 12:25"}, {21, 50, 0, 0, "+1 08:00"}, {23, 50, 0, 0, "+1 00:15"},
      {6, 0, 0, 0, "+0 08:00"},  {12, 0, 1, 0, ""},          {12, 0, 0, 7200, ""},
  };
  EngineTest engine;
  for (const auto& row : cases) {
    SetClock(Today(row.hour, row.minute));
    DateTime today = DateTime::Now().Date();
    Saved().SetHearts(row.lives);
    // The wait began 5 minutes ago, so the life is due in 25: at 12:25 for noon. From 21:50 it
    // would be 22:15 and is put off to eight the next morning, and from 6:00 it moves from 6:25 to
    // eight.
    Saved().SetString(HeartManager::TimeRecoverKey, DateTime::Now().AddSeconds(-300).ToString());
    HeartManager::SetUnlimit(row.unlimited);
    HeartManager::CheckPushNotification2();
    std::string delivery;
    // All that is scheduled is joined together, so a notification left from the row before would
    // show as a second time.
    for (const LocalNotification& notification : Device::Notifications().Scheduled()) {
      DateTime time = notification.DeliveryTime();
      delivery += "+" + std::to_string(time.DayNumber() - today.DayNumber()) + time.ToString().substr(10, 6);
    }
    EXPECT_EQ(delivery, row.delivery) << row.hour << ":" << row.minute;
  }
}

TEST(BoostManager, TellsWhenAFreePeriodBeginsAndEnds) {
  struct Hearer : Component {
    std::string heard;
    void On(BoostUnlimitGPChangeEvent event) {
      heard += ToString(event.boostType) + (event.hasUnlimit ? "+ " : "- ");
    }
  };
  EngineTest engine;
  auto* hearer = Node::Create("Hearer", &World::PersistentRoot())->AddComponent<Hearer>();
  EventManager::Subscribe(hearer, &Hearer::On);
  BoostManager::Instance();
  for (int i = 0; i < 20; ++i) App::Step(0.1);
  EXPECT_EQ(hearer->heard, "");
  CurrencyManager::AddBoostUnlimit(BoostType::InstantCook, 10);
  // The event has to come within 0.6 seconds and just once, although the period lasts on.
  for (int i = 0; i < 6; ++i) App::Step(0.1);
  EXPECT_EQ(hearer->heard, "InstantCook+ ");
  for (int i = 0; i < 110; ++i) App::Step(0.1);
  EXPECT_EQ(hearer->heard, "InstantCook+ InstantCook- ");
}
