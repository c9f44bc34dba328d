/*
 * Checks how the daily tasks lead from day to day and from stage to stage, how long waits survive
 * a change of date, and that the shipped table is complete. The rule tests put in a small table
 * with UseFourDays, set the saved progress with BeginAt, claim tasks with Do and then let
 * CheckResetDayStreak decide on the day. That order matters, since Do takes its tasks from the
 * table and the saved day. One test plays the real popup and kills the game in the middle of a
 * claim.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "engine/canvas/Button.h"
#include "engine/data/Files.h"
#include "engine/time/Time.h"
#include "game/core/TimeUtils.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/tables/TableDailyHappiness.h"
#include "game/data/tables/TableManager.h"
#include "game/goals/happiness/DailyHappinessManager.h"
#include "game/ui/popups/UIConstants.h"
#include "tests/game/Player.h"

using namespace DailyHappiness;

namespace {

DataCommon& Saved() { return DataManager::Get().common; }

// Two stages of two days.
void UseFourDays() {
  // Each day holds the same tasks 1 to 4, worth a gem each, and task 4 is the long wait of 3600
  // seconds. The gift of a whole day is its number times 100 coins.
  auto table = std::make_shared<TableDailyHappiness>();
  for (int id = 1; id <= 4; ++id)
    table->taskConfigs.push_back(
        {id, id == 4 ? TaskType::WAIT_LONG : TaskType::WAIT, 3600, {{RewardType::Gem, 1}}});
  // (day + 1) / 2 puts days 1 and 2 into stage 1, and days 3 and 4 into stage 2.
  for (int day = 1; day <= 4; ++day)
    table->dayConfigs.push_back({(day + 1) / 2, day, {1, 2, 3, 4}, {{RewardType::Coin, day * 100}}});
  DailyHappinessManager::TableConfigs = table;
}

// Sets the progress as if the given day had begun daysAgo dates back, with the day before it as
// the last one claimed. The date comes from the anti-cheat time and not from the device clock.
void BeginAt(int day, int daysAgo) {
  Saved().SetCurrentDayDataHappiness(day);
  Saved().SetLastClaimedDayHappiness(day - 1);
  Saved().SetLastClaimedStageHappiness((day + 1) / 2);
  Saved().SetTimeStartNewTasks(TimeUtils::GetTimeAntiCheat().AddDays(-daysAgo).ToDateString());
}

// Claims the first tasks of the current day, as many as asked for. Short waits can be claimed at
// once; the long one has to be begun and must refuse a claim until its time has passed.
void Do(int tasks) {
  for (const TaskConfig& task : DailyHappinessManager::GetTasks()) {
    if (tasks-- == 0) return;
    if (task.type == TaskType::WAIT_LONG) {
      DailyHappinessManager::BeginWait(task);
      EXPECT_FALSE(DailyHappinessManager::Claim(task)) << "before its time";
      // Both clocks move by 3601 seconds, one more than the task asks for.
      Time::SetWallClocks(Time::TrustedMillis() + 3'601'000, Time::DeviceMillis() + 3'601'000);
    }
    EXPECT_TRUE(DailyHappinessManager::Claim(task));
    EXPECT_FALSE(DailyHappinessManager::Claim(task));
  }
}

}  // namespace

TEST(DailyHappiness, ADayLeadsOnOnlyWhenAllOfItWasDone) {
  struct Case {
    int day, done, away, next;
    const char* why;
  };
  // A day that was left unfinished, or a gap inside a stage, leads back to the first day of that
  // stage: from day 4 with three tasks done to day 3. A gap after a finished stage costs nothing,
  // so day 2 leads to 3 even five days later.
  for (const Case& one :
       {Case{1, 4, 1, 2, "the next day"}, Case{2, 4, 1, 3, "the next stage"},
        Case{2, 4, 5, 3, "a finished stage waits"}, Case{3, 4, 5, 3, "a stage begun does not"},
        Case{4, 3, 1, 3, "one task was missing"}, Case{4, 4, 1, 1, "after the last day"},
        Case{4, 2, 0, 4, "the same date"}}) {
    SCOPED_TRACE(one.why);
    EngineTest engine;
    UseFourDays();
    BeginAt(one.day, one.away);
    Do(one.done);
    EXPECT_EQ(CurrencyManager::GetGem(), one.done);
    EXPECT_EQ(CurrencyManager::GetCoin(1), one.done == 4 ? one.day * 100 : 0);
    DailyHappinessManager::CheckResetDayStreak();
    EXPECT_EQ(Saved().CurrentDayDataHappiness(), one.next);
    EXPECT_EQ(Saved().LastClaimedStageHappiness(), (one.next + 1) / 2);
  }
}

TEST(DailyHappiness, WhatWasWaitedForOutlivesTheDay) {
  struct Case {
    int done, away, day;
    const char* why;
  };
  for (const Case& one :
       {Case{3, 1, 2, "the last task may take until the next date"},
        Case{3, 2, 1, "no longer, but the wait goes on"}, Case{1, 1, 1, "a day half done"}}) {
    SCOPED_TRACE(one.why);
    EngineTest engine;
    UseFourDays();
    BeginAt(2, one.away);
    Do(one.done);
    DailyHappinessManager::BeginWait(DailyHappinessManager::GetTasks().back());
    // Two hours on the device clock would cover the 3600 seconds twice, yet the wait goes on,
    // because it is measured by the trusted time.
    Time::ShiftDeviceClock(7'200'000);
    EXPECT_TRUE(DailyHappinessManager::IsWaiting()) << "whatever the player does to the clock";
    DailyHappinessManager::CheckResetDayStreak();
    EXPECT_EQ(Saved().CurrentDayDataHappiness(), one.day);
    EXPECT_TRUE(DailyHappinessManager::IsWaiting());
    // Now the trusted time alone moves on, and the claim succeeds. The last task is number 4 on
    // each day of the table, so it is the same one even if the day has gone back to 1.
    Time::SetWallClocks(Time::TrustedMillis() + 3'601'000, Time::DeviceMillis());
    EXPECT_TRUE(DailyHappinessManager::Claim(DailyHappinessManager::GetTasks().back()));
    EXPECT_EQ(CurrencyManager::GetGem(), one.done + 1);
  }
}

// Killed so many frames after the last task of a day: its gift comes with it, or not at all.
TEST(DailyHappiness, TheGiftOfADayIsNeitherLostNorPaidTwice) {
  for (int frames : {0, 1, 2, 40, 150}) {
    SCOPED_TRACE(frames);
    Play play;
    play.RunEngine([] {
      DataManager::Get().SetUnLock(2, 1);
      DataManager::Get().GetDataMap(1).SetLevel(40);
      DataManager::Get().GetDataMap(2).SetLevel(22);
      BeginAt(1, 0);
      // Three of the four tasks are claimed already, so the press on the last row, counted from 0,
      // also completes the day.
      for (int task : {1, 11, 21}) Saved().SetClaimedDayListHappiness(task);
      Saved().SetClaimPendingHappiness(1);
    });
    auto open = [] {
      WaitForQuietMap();
      PopupManager::Instance().OpenPopup(UIConstants::UIDailyHappiness);
      Driver::Wait(1);
    };
    play.Run([&] {
      open();
      Driver::Find("happiness_item(3)/btnClaim")->GetComponent<Button>()->Press();
      for (int i = 0; i < frames; ++i) App::Step(Driver::kFrame);
      Play::Kill();
    });
    play.Run([&] {
      open();
      if (Driver::IsShown("happiness_item(3)/btnClaim")) Driver::Tap("happiness_item(3)/btnClaim");
      // Whole balances are compared, so a gem or a day gift of 200 coins that was paid twice would
      // show.
      EXPECT_EQ(CurrencyManager::GetGem(), 1);
      EXPECT_EQ(CurrencyManager::GetCoin(1), 200);
      EXPECT_EQ(Saved().LastClaimedDayHappiness(), 1);
    });
  }
}

TEST(DailyHappiness, TheDaysThatAreShippedHaveNoGaps) {
  EngineTest engine;
  ASSERT_TRUE(TableManager::Instance().Init());
  const TableDailyHappiness& table = *TableManager::Instance().tableDailyHappiness;
  Json english = Json::Parse(Files::Read(App::Settings().content + "/texts/en/daily.json").value());
  Json vietnamese = Json::Parse(Files::Read(App::Settings().content + "/texts/vi/daily.json").value());
  auto isTold = [&](int id) {
    std::string term = "DailyHappiness/txt_content_" + std::to_string(id);
    return english.Find(term) && vietnamese.Find(term);
  };
  std::set<int> tasks;
  for (const TaskConfig& task : table.taskConfigs) {
    EXPECT_TRUE(tasks.insert(task.id).second);
    EXPECT_FALSE(task.reward.empty());
    // A task to read aloud needs no text under its own id; the quotes are looked up separately
    // below.
    EXPECT_TRUE(task.type == TaskType::READ_ALOUD || isTold(task.id)) << task.id;
  }
  for (int quote : table.listQuoteIdI2Multi) EXPECT_TRUE(isTold(quote)) << quote;
  int day = 0, stage = 1;
  for (const DayConfig& row : table.dayConfigs) {
    EXPECT_EQ(row.day, ++day);
    // Rows have to be in order: days count up from 1 without a gap, and the stage stays or rises
    // by one.
    EXPECT_TRUE(row.stage == stage || row.stage == stage + 1);
    stage = row.stage;
    std::set<int> own(row.taskList.begin(), row.taskList.end());
    // The set drops duplicates, so the size also fails when a day names the same task twice.
    EXPECT_EQ(static_cast<int>(own.size()), table.maxTaskPerDay);
    for (int task : own) EXPECT_TRUE(tasks.contains(task));
    EXPECT_EQ(std::ranges::count_if(table.taskConfigs,
                                    [&](const TaskConfig& task) {
                                      return task.type == TaskType::WAIT_LONG && own.contains(task.id);
                                    }),
              1)
        << "a wait goes on into the next day";
  }
  EXPECT_GT(stage, 1);
}
