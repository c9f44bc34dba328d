/*
 * Checks which gift of the daily bonus is due on which date, when reminders are planned and what
 * the calendar popup pays. The first two tests call DailyBonusManager directly under an
 * EngineTest. The others start the game with Play, where RunEngine writes the saved claim before
 * Run opens the popup. What is due follows from the saved day and the date of its claim, so the
 * tests move the clock or set those two values.
 */
#include <gtest/gtest.h>

#include "engine/canvas/Button.h"
#include "engine/device/Device.h"
#include "engine/device/NotificationService.h"
#include "engine/time/Time.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/goals/daily_bonus/DailyBonusManager.h"
#include "game/ui/popups/UIConstants.h"
#include "tests/game/Player.h"

static constexpr int64_t kDay = 86'400'000;

TEST(DailyBonus, DaysInARowLeadToTheSeventhAndStayThere) {
  EngineTest engine;
  std::vector<int> days;
  // Days passed before each claim. A pause of 1 leads on by one day up to 7, which then repeats;
  // the pause of 2 skips a date, so the ninth claim is day 1 again.
  for (int pause : {0, 1, 1, 1, 1, 1, 1, 1, 2, 1}) {
    Time::ShiftDeviceClock(pause * kDay);
    days.push_back(DailyBonusManager::GetDayRewards());
    DailyBonusManager::SaveDailyBonusState();
    EXPECT_EQ(DailyBonusManager::GetDayRewards(), -1) << "twice a day";
  }
  EXPECT_EQ(days, (std::vector{1, 2, 3, 4, 5, 6, 7, 7, 1, 2}));
  Time::ShiftDeviceClock(-kDay);
  bool isInARow = true;
  EXPECT_EQ(DailyBonusManager::GetDayRewards(isInARow), -1) << "the clock went back";
  EXPECT_FALSE(isInARow);
  // The saved claim, day 2, now lies two years ahead of the clock. Instead of waiting for that
  // date the manager goes on with day 3.
  Time::ShiftDeviceClock(-730 * kDay);
  EXPECT_EQ(DailyBonusManager::GetDayRewards(), 3) << "nobody waits for years";
}

TEST(DailyBonus, RemindersComeOnTheNextMorningsOnly) {
  EngineTest engine;
  auto mornings = [] {
    // Old reminders go first, so that what is found was planned by this one call.
    Device::Notifications().CancelAll();
    DailyBonusManager::CheckPushNotification();
    std::vector<std::pair<int, int>> found;  // id, days from now
    for (const LocalNotification& one : Device::Notifications().Scheduled()) {
      EXPECT_EQ(one.DeliveryTime().Hour(), 8);
      found.emplace_back(one.id,
                         static_cast<int>(one.DeliveryTime().DayNumber() - DateTime::Now().DayNumber()));
    }
    return found;
  };
  DailyBonusManager::SaveDailyBonusState();
  EXPECT_TRUE(mornings().empty()) << "there are no daily gifts yet";
  DataManager::Get().GetDataMap(1).SetLevel(20);
  EXPECT_EQ(mornings(), (std::vector<std::pair<int, int>>{
                            {3001, 1}, {3002, 2}, {3003, 3}, {3004, 4}, {3005, 5}, {3006, 6}}));
  Time::ShiftDeviceClock(30 * kDay);
  EXPECT_TRUE(mornings().empty());
}

// Puts the claim at 23:59:59 of yesterday, 86399 seconds after midnight and so less than 24 hours
// ago. The next gift is due all the same, because dates count and not hours: with day 1 saved, day
// 2 is due today.
static void ClaimedYesterday(int day) {
  DataManager::Get().GetDataMap(1).SetLevel(12);
  DataCommon& common = DataManager::Get().common;
  common.SetInt("dailybonus_idx", day);
  common.SetString("dailybonus_time", DateTime::Now().AddDays(-1).Date().AddSeconds(86399).ToString());
}

static void OpenCalendar() {
  WaitForQuietMap();
  PopupManager::Instance().OpenPopup(UIConstants::UIDailyBonus);
  Driver::Wait(1);
}

TEST(DailyBonus, AfterMidnightTheTapPaysWhatIsDueThen) {
  Play play;
  play.RunEngine([] { ClaimedYesterday(1); });
  play.Run([] {
    OpenCalendar();
    int coins = CurrencyManager::GetCoin(1);
    // The popup was opened with day 2 due. A date later the row is broken, so the tap must pay day
    // 1 and its 150 coins.
    Time::ShiftDeviceClock(kDay);
    Driver::Tap("UIDailyBonus/btnClaim");
    EXPECT_EQ(DailyBonusManager::GetLastDay(), 1) << "a day was missed";
    EXPECT_EQ(CurrencyManager::GetCoin(1), coins + 150);
  });
}

TEST(DailyBonus, WhoFindsTheCalendarOpenTheNextDaySeesWhatIsDueThen) {
  Play play;
  play.RunEngine([] { ClaimedYesterday(1); });
  play.Run([] {
    OpenCalendar();
    EXPECT_TRUE(Driver::IsShown("UIDailyBonus/btnClaimAds"));
    App::onPause(true);
    Time::ShiftDeviceClock(kDay);
    App::onPause(false);
    EXPECT_FALSE(Driver::IsShown("UIDailyBonus/btnClaimAds")) << "the first day's gift isn't doubled";
  });
}

TEST(DailyBonus, ClaimOffersTheDoubleAndPaysWhoDeclines) {
  Play play;
  play.RunEngine([] { ClaimedYesterday(1); });
  play.Run([] {
    OpenCalendar();
    int gems = CurrencyManager::GetGem();
    Driver::Tap("UIDailyBonus/btnClaim");
    Driver::Wait(1);
    // The tap alone pays nothing: the gift waits for the answer to the double, and closing that
    // popup pays the plain 3 gems.
    EXPECT_EQ(CurrencyManager::GetGem(), gems);
    Driver::Tap("UIDoubleReward/btnClose");
    Driver::Wait(1);
    EXPECT_EQ(CurrencyManager::GetGem(), gems + 3);
    EXPECT_EQ(DailyBonusManager::GetLastDay(), 2);
  });
}

// Killed so many frames after the tap.
TEST(DailyBonus, AGiftIsNeitherLostNorPaidTwice) {
  for (int frames : {0, 1, 2, 60}) {
    SCOPED_TRACE(frames);
    Play play;
    play.RunEngine([] { ClaimedYesterday(6); });
    play.Run([&] {
      OpenCalendar();
      Driver::Find("UIDailyBonus/btnClaim")->GetComponent<Button>()->Press();
      for (int i = 0; i < frames; ++i) App::Step(Driver::kFrame);
      Play::Kill();
    });
    play.Run([] {
      OpenCalendar();
      // The button is still there only if the first run had not saved the claim. Both ways must
      // end with the 15 gems of day 7, paid once.
      if (Driver::IsShown("UIDailyBonus/btnClaim")) Driver::Tap("UIDailyBonus/btnClaim");
      EXPECT_EQ(CurrencyManager::GetGem(), 15);
      EXPECT_TRUE(Driver::IsShown("UIDailyBonus/btnOk"));
      EXPECT_EQ(DailyBonusManager::GetLastDay(), 7);
    });
  }
}
