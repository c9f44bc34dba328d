#pragma once

#include <memory>
#include <vector>

struct TableDailyHappiness;

namespace DailyHappiness {

struct DayConfig;
struct TaskConfig;

// A few kind minutes for the player each day: small tasks, each with a reward, and a gift for the whole day.
// Days follow one another in stages; who misses one goes back to the first day of the stage. All times are
// those of the clock that the player cannot set.
class DailyHappinessManager {
 public:
  static constexpr const char* DAILY_HAPPINESS_TUTORIAL_KEY = "dh_unlock";
  static inline std::shared_ptr<const TableDailyHappiness> TableConfigs;

  // --- days
  static void CheckResetDayStreak();  // goes on to the next day, or back, when the date has changed
  static const DayConfig* GetCurrentDay();
  static std::vector<DayConfig> GetCurrentStageData();
  static int GetCompletedDays();  // of the current stage
  static bool IsDayComplete();

  // --- the tasks of the day
  static std::vector<TaskConfig> GetTasks();
  static bool IsClaimed(const TaskConfig& task);
  // Pays the task, and with the last one the gift of the day, in one frame. False if it was paid already, or
  // if its long wait is not over.
  static bool Claim(const TaskConfig& task);
  // A long wait goes on while the game is closed, and over midnight. There is one at a time.
  static void BeginWait(const TaskConfig& task);
  static bool IsWaiting();
  static int GetTimeLeftWaitLongTask();  // seconds; -1 when none runs
  static bool HasWaited();               // its reward is ready

  // --- the map
  static bool IsFeatureUnlocked();
  static bool CanShowDailyHappinessIconOnMap();
  static bool CanShowNoti();

 private:
  static int DaysSinceStart();
  static void BeginDay(const DayConfig& day);
};

}  // namespace DailyHappiness
