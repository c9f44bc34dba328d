// The achievements whose score can be lost again.
#include <algorithm>
#include <optional>

#include "engine/time/DateTime.h"
#include "game/data/DataAchievement.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableAchievement.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/daily_bonus/DailyBonusManager.h"

static DataAchievement& Saved() { return DataManager::Get().achievement; }

static const std::vector<int>& GoalsOf(int id) {
  // Static, so that the reference returned for a missing row stays valid; SetDataBaseAchievement
  // may have dropped the row.
  static const std::vector<int> none;
  auto row = std::ranges::find(AchievementManager::database, id, &AchievementData::id);
  return row == AchievementManager::database.end() ? none : row->goals;
}
// Empty if the row is missing or the step lies past the last goal, that is, when all steps are
// claimed. Callers must test it before they compare.
static std::optional<int> GoalOf(int id, int step) {
  const std::vector<int>& goals = GoalsOf(id);
  if (step < 0 || step >= static_cast<int>(goals.size())) return {};
  return goals[static_cast<size_t>(step)];
}

// --- wins in a row. Each step takes its wins with it when it is claimed.

void AchievementManager::ClickClaimWinLevelInARow(int step) {
  // With goals {3, 5} and 7 wins, claiming the first step leaves 4 wins towards the 5 of the
  // second.
  if (auto goal = GoalOf(kWinsInARow, step))
    Saved().SetScore(kWinsInARow, std::max(0, Saved().GetModel(kWinsInARow).score - *goal));
}

// A loss takes only the wins beyond the last step that was reached.
void AchievementManager::CheckResetLevelWinInARow() {
  const std::vector<int>& goals = GoalsOf(kWinsInARow);
  if (goals.empty()) return;
  AchievementModel saved = Saved().GetModel(kWinsInARow);
  int claimed = 0, kept = 0, sum = 0;
  for (int step = 0; step < static_cast<int>(goals.size()); ++step) {
    sum += goals[static_cast<size_t>(step)];
    if (step < saved.cls) claimed = sum;
    // The score no longer holds the wins of claimed steps, so they are added back to compare it
    // with the running sum. With goals {3, 5, 10}, one step claimed and a score of 6, the sum 8
    // fits into 6 + 3 and 5 wins are kept; with a score of 4 it does not, and nothing is kept.
    if (step >= saved.cls && sum <= saved.score + claimed) kept = sum - claimed;
  }
  Saved().SetScore(kWinsInARow, kept);
}

// --- wins in a day

namespace {

// A day that has reached its goal stays shown until that is claimed, while a new one is counted beside it.
struct DayWins {
  std::string shownDay, lastDay;  // lastDay: of the latest win
  int shown = 0, won = 0;

  explicit DayWins(const AchievementModel& saved) {
    const std::string today = DateTime::Now().ToDateString();
    auto read = [&](const char* key) {
      const Json* value = saved.extraData.Find(key);
      return value ? value->AsText() : "";
    };
    auto number = [&](const char* key) { return std::atoi(read(key).c_str()); };
    // Without saved data both days start as today, so a new player has no past day that could
    // lapse.
    bool isNew = saved.extraData.IsEmpty();
    shownDay = isNew ? today : read("sd");
    lastDay = isNew ? today : read("td");
    shown = number("sds");
    won = number("tds");
  }
  // Works on a copy that still has the old score. Callers therefore set the score after this call,
  // or saving the whole model would put the old one back.
  void SaveIn(AchievementModel saved) const {
    saved.extraData["sd"] = shownDay;
    saved.extraData["sds"] = shown;
    saved.extraData["td"] = lastDay;
    saved.extraData["tds"] = won;
    Saved().SaveModel(saved);
  }
  void Show(const std::string& day) {
    shownDay = day;
    shown = won;
  }
};

}  // namespace

void AchievementManager::CountWinLevelInOneDay() {
  const std::string today = DateTime::Now().ToDateString();
  AchievementModel saved = Saved().GetModel(kWinsInADay);
  DayWins wins(saved);
  // The first win of another day starts again at 1. With a goal of 5, a past day shown with 3 wins
  // then gives way to today's 1, while one with 5 stays until it is claimed and today's wins grow
  // beside it.
  wins.won = wins.lastDay == today ? wins.won + 1 : 1;
  wins.lastDay = today;
  bool isToday = wins.shownDay == today;
  auto goal = GoalOf(kWinsInADay, saved.cls);
  if (isToday || (goal && wins.shown < *goal)) wins.Show(today);
  wins.SaveIn(saved);
  if (isToday || goal) Saved().SetScore(kWinsInADay, wins.shown);
}

// Runs after Claim has moved the step, so the goal here is the next one. With goals {3, 5}, a past
// day of 3 wins is used up and today's wins take its place, or 0 if there are none; a day of 6
// stays, as it completes the next step too.
void AchievementManager::OnClaimWinLevelInOneDay() {
  const std::string today = DateTime::Now().ToDateString();
  AchievementModel saved = Saved().GetModel(kWinsInADay);
  DayWins wins(saved);
  auto goal = GoalOf(kWinsInADay, saved.cls);
  if (!goal) return;
  if (wins.shown < *goal) {
    if (wins.lastDay != today) wins.won = 0;
    wins.lastDay = today;
    wins.Show(today);
    wins.SaveIn(saved);
  }
  Saved().SetScore(kWinsInADay, wins.shown);
}

void AchievementManager::CheckResetWinLevelInOneDay() {
  const std::string today = DateTime::Now().ToDateString();
  AchievementModel saved = Saved().GetModel(kWinsInADay);
  DayWins wins(saved);
  if (wins.shownDay != today) {
    auto goal = GoalOf(kWinsInADay, saved.cls);
    if (!goal) return;
    // A past day short of its goal has lapsed, so today starts from 0. One that reached the goal
    // is kept for claiming.
    if (wins.shown < *goal) {
      wins.won = 0;
      wins.Show(today);
    }
  } else {
    wins.shown = wins.won;
  }
  wins.SaveIn(saved);
  Saved().SetScore(kWinsInADay, wins.shown);
}

// --- days in a row with a login bonus

void AchievementManager::CountDailyBonus() {
  AchievementModel saved = Saved().GetModel(kDailyBonus);
  auto goal = GoalOf(kDailyBonus, saved.cls);
  // Stops at the goal; further days add nothing until the step is claimed.
  if (goal && saved.score < *goal) Count(kDailyBonus, 1);
  if (GameUtils::InSceneMap()) SortListAchievement();
}

void AchievementManager::CheckResetDailyBonus() {
  bool isStreak = false;
  // Called only for the flag it sets; the rewards it returns are not needed here.
  DailyBonusManager::GetDayRewards(isStreak);
  AchievementModel saved = Saved().GetModel(kDailyBonus);
  auto goal = GoalOf(kDailyBonus, saved.cls);
  // A broken streak falls to 0 only while incomplete: with a goal of 7, a score of 4 is lost, but
  // 7 stays until it is claimed.
  if (!isStreak && saved.score != 0 && goal && saved.score < *goal) Saved().SetScore(kDailyBonus, 0);
}

// The next step begins from nothing, so the days of one step never count towards another.
void AchievementManager::OnClaimDailyBonus() { Saved().SetScore(kDailyBonus, 0); }

// --- days with a level

void AchievementManager::CountPlayOneLevelPerDay() {
  constexpr const char* kLastCounted = "achi_game_per_day";
  DataCommon& common = DataManager::Get().common;
  auto last = DateTime::Parse(common.GetString(kLastCounted));
  // Compares calendar days, not hours: levels at 23:50 and 00:10 count as two days. If no date can
  // be read, as before the first count, today counts.
  if (last && last->Date() == DateTime::Now().Date()) return;
  common.SetString(kLastCounted, DateTime::Now().ToString());
  Count(12, 1);
}
