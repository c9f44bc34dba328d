/*
 * Runs the streak of days and their tasks on what DataCommon has saved, read again at each
 * question. CheckResetDayStreak compares the date on which the day began with today and lets
 * BeginDay write the new state; Claim adds to the list of paid tasks and closes the day with the
 * last one. A long wait is saved as an end time, which turns into a pending flag once it has
 * passed. TableConfigs must be set before the days or tasks are asked for.
 */
#include "game/goals/happiness/DailyHappinessManager.h"

#include <algorithm>
#include <limits>

#include "engine/time/DateTime.h"
#include "game/core/TimeUtils.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/DataTutorial.h"
#include "game/data/GameUtils.h"
#include "game/data/SavedText.h"
#include "game/data/tables/TableDailyHappiness.h"
#include "game/data/tables/TableGlobal.h"

namespace DailyHappiness {

static DataCommon& Saved() { return DataManager::Get().common; }
static const std::vector<DayConfig>& Days() { return DailyHappinessManager::TableConfigs->dayConfigs; }
static std::vector<int> ClaimedTasks() { return ReadNumbers(Saved().GetClaimedDayListHappiness()); }

// --- days

const DayConfig* DailyHappinessManager::GetCurrentDay() {
  auto day = std::ranges::find(Days(), Saved().CurrentDayDataHappiness(), &DayConfig::day);
  // The saved day counts only if its stage fits too. The pointer leads into the table itself,
  // which is what lets CheckResetDayStreak step to the next row with day + 1.
  return day == Days().end() || day->stage != Saved().LastClaimedStageHappiness() ? nullptr : &*day;
}

std::vector<DayConfig> DailyHappinessManager::GetCurrentStageData() {
  std::vector<DayConfig> stage;
  std::ranges::copy_if(
      Days(), std::back_inserter(stage),
      [stage = Saved().LastClaimedStageHappiness()](const DayConfig& day) { return day.stage == stage; });
  return stage;
}

int DailyHappinessManager::GetCompletedDays() {
  return static_cast<int>(std::ranges::count_if(GetCurrentStageData(), [](const DayConfig& day) {
    // In a stage of days 4 to 6, a last claimed day of 4 gives 1, and 3 gives 0.
    return day.day <= Saved().LastClaimedDayHappiness();
  }));
}

int DailyHappinessManager::DaysSinceStart() {
  auto start = DateTime::ParseDate(Saved().TimeStartNewTasks());
  // A start that cannot be read counts as endlessly long ago, so a new day is due.
  if (!start) return std::numeric_limits<int>::max();
  auto days = static_cast<int>(TimeUtils::GetTimeAntiCheat().DayNumber() - start->DayNumber());
  // One day back is left as it is, and the caller waits: begun on the 10th, the 9th gives -1. The
  // 5th would give -5 and is turned into 1.
  return days < -1 ? 1 : days;  // begun while the clock was wrong: the next day is due
}

void DailyHappinessManager::CheckResetDayStreak() {
  int passed = DaysSinceStart();
  const DayConfig* day = GetCurrentDay();
  // Without a valid current day it goes on even on the same date, so that a first day is set. An
  // empty table stops here, before front() is called on it.
  if (Days().empty() || (passed <= 0 && day)) return;
  auto all = static_cast<size_t>(TableConfigs->maxTaskPerDay), claimed = ClaimedTasks().size();
  std::vector<DayConfig> stage = GetCurrentStageData();
  // A saved stage that the table does not have starts again at the table's first day.
  if (stage.empty()) stage = {Days().front()};
  // A finished stage is never lost. Within one, each date counts.
  bool isKept = day && claimed >= all && (passed == 1 || day->day == stage.back().day);
  // The next row is taken as the next day, so the table has to be in order. After its last row it
  // begins again at the first.
  if (isKept) return BeginDay(day == &Days().back() ? Days().front() : *(day + 1));
  // The last task may take until the next date.
  if (day && passed == 1 && claimed + 1 >= all && (IsWaiting() || HasWaited())) return;
  BeginDay(stage.front());
}

// A long wait goes on into the new day, which has one too: what was waited for is not lost at midnight.
void DailyHappinessManager::BeginDay(const DayConfig& day) {
  DataCommon& saved = Saved();
  saved.ResetClaimedDayList();
  saved.SetTimeStartNewTasks(TimeUtils::GetTimeAntiCheat().ToDateString());
  saved.SetCurrentDayDataHappiness(day.day);
  saved.SetLastClaimedStageHappiness(day.stage);
  // One less than the new day: the days before it show as done, and it stays open until Claim sets
  // its own number.
  saved.SetLastClaimedDayHappiness(day.day - 1);
}

// --- the tasks of the day

std::vector<TaskConfig> DailyHappinessManager::GetTasks() {
  std::vector<TaskConfig> tasks;
  if (const DayConfig* day = GetCurrentDay())
    for (int id : day->taskList) {
      auto task = std::ranges::find(TableConfigs->taskConfigs, id, &TaskConfig::id);
      // An id without a row in the task table is passed over, so a day can have fewer tasks than
      // its list.
      if (task != TableConfigs->taskConfigs.end()) tasks.push_back(*task);
    }
  return tasks;
}

bool DailyHappinessManager::IsClaimed(const TaskConfig& task) {
  return std::ranges::count(ClaimedTasks(), task.id) > 0;
}
// With no tasks at all this is true, also when there is no current day, so Claim tests the day as
// well.
bool DailyHappinessManager::IsDayComplete() { return std::ranges::all_of(GetTasks(), IsClaimed); }

bool DailyHappinessManager::Claim(const TaskConfig& task) {
  bool isLong = task.type == TaskType::WAIT_LONG;
  if (IsClaimed(task) || task.reward.empty() || (isLong && !HasWaited())) return false;
  // Noted before anything is paid: a second call finds the id and stops, and IsDayComplete below
  // already counts this task.
  Saved().SetClaimedDayListHappiness(task.id);
  // The flag is used up here, so the next long task needs a wait of its own.
  if (isLong) Saved().SetClaimPendingHappiness(0);
  GameUtils::SaveGameRewardItem(
      task.reward[0], false,
      {{"change_type", "DAILY_HAPPINESS_CLAIM_TASK"}, {"location", "Map"}, {"taskId", task.id}});
  GameAnalytics::TrackEvent("ClaimDailyHappinessTask",
                            {{"taskId", std::to_string(task.id)}, {"detail", "Claim Daily Happiness Task"}});
  const DayConfig* day = GetCurrentDay();
  if (!day || !IsDayComplete()) return true;
  Saved().SetLastClaimedDayHappiness(day->day);
  AnalyticData detail{{"dayId", std::to_string(day->day)}, {"detail", "Claim Daily Happiness Day"}};
  GameUtils::SaveListGameRewardItem(day->rewards, false, detail, GATrackingItemType::REWARD);
  GameAnalytics::TrackEvent("ClaimDailyHappinessDay", detail);
  return true;
}

void DailyHappinessManager::BeginWait(const TaskConfig& task) {
  Saved().SetTimeTaskWaitLongHappiness(TimeUtils::GetTimeAntiCheat().AddSeconds(task.time).ToString());
}

int DailyHappinessManager::GetTimeLeftWaitLongTask() {
  // The saved end does not say which task it belongs to, so the longest wait of the table is
  // passed along: 600 and 3600 give 3600.
  int longest = 0;
  for (const TaskConfig& task : TableConfigs->taskConfigs)
    if (task.type == TaskType::WAIT_LONG) longest = std::max(longest, task.time);
  return TimeUtils::SecondsLeft(Saved().TimeTaskWaitLongHappiness(), longest);
}

// The first to ask after its end notes that the reward is ready.
bool DailyHappinessManager::IsWaiting() {
  if (Saved().TimeTaskWaitLongHappiness().empty()) return false;
  if (GetTimeLeftWaitLongTask() > 0) return true;
  // With the end emptied, later calls leave at the first line and the flag is set once for each
  // wait.
  Saved().SetTimeTaskWaitLongHappiness("");
  Saved().SetClaimPendingHappiness(1);
  return false;
}
// IsWaiting has to be asked first, as it is the call that sets the flag. The other way round, a
// wait that has just ended would still read as 0.
bool DailyHappinessManager::HasWaited() { return !IsWaiting() && Saved().ClaimPendingHappiness() == 1; }

// --- the map

bool DailyHappinessManager::IsFeatureUnlocked() {
  return GameUtils::IsFeatureActiveBtn(TableGlobal::Get().unlockDailyHappiness);
}
bool DailyHappinessManager::CanShowDailyHappinessIconOnMap() {
  // Once the tutorial is noted, the button stays even where the unlock test says no.
  return DataManager::Get().tutorial.GetInt(DAILY_HAPPINESS_TUTORIAL_KEY) == 1 || IsFeatureUnlocked();
}
bool DailyHappinessManager::CanShowNoti() {
  // With 3 tasks a day, 2 claimed are news; 3 claimed are none until the date changes.
  return static_cast<int>(ClaimedTasks().size()) != TableConfigs->maxTaskPerDay || DaysSinceStart() > 0;
}

}  // namespace DailyHappiness
