// How the quests of the day are drawn, and when they and their cycle end. All times are the device's.
#include <algorithm>
#include <optional>

#include "engine/data/Random.h"
#include "engine/time/DateTime.h"
#include "game/core/EventManager.h"
#include "game/core/events/GoalEvents.h"
#include "game/data/DataDailyQuest.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/GameUtils.h"
#include "game/data/SavedText.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableDailyQuest.h"
#include "game/goals/daily_quests/ButtonGoTask.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/progression/upgrades/UpgradeUtils.h"
#include "game/server/account/SocialPlatformManager.h"

static constexpr int64_t kDay = 86'400'000;

static DataDailyQuest& Saved() { return DataManager::Get().dailyQuest; }

// What ended in the moment in which it began would begin again without end.
static std::string EndOf(int seconds) { return DateTime::Now().AddSeconds(std::max(2, seconds)).ToString(); }

void DailyQuestManager::SetData(std::shared_ptr<const TableDailyQuest> table) {
  tableConfigs = std::move(table);
  CheckResetTaskUnclaimed();
  if (!IsUnlocked()) return;
  CreateRandomTaskList();
  CheckResetCycle();
  CheckResetAdsLimit();
}

// The goal may have been raised since.
void DailyQuestManager::CheckResetTaskUnclaimed() {
  for (const TaskItem& task : GetAvailableTaskList())
    if (Saved().GetTaskDataById(task.id).cl == 1 && !IsComplete(task)) Saved().SetWaitingForClaim(task.id, 0);
}

// --- drawing

// What is done waits for its claim, however long that takes.
void DailyQuestManager::CreateRandomTaskList() {
  DataDailyQuest& saved = Saved();
  int surplus = saved.GetAllTaskData().Count() - tableConfigs->taskLimit;
  std::vector<int> old;
  for (const auto& [id, held] : saved.GetAllTaskData()) {
    const TaskItem* task = FindTask(id);
    if (task && (IsComplete(*task) || (surplus < 1 && !HasTaskExpired(held)))) continue;
    old.push_back(id);
    --surplus;
  }
  for (int id : old) saved.ClearTaskDataById(id);
  for (int missing = -surplus; missing > 0; --missing) CreateRandomTask();
}

void DailyQuestManager::ReplaceTask(int taskId) {
  Saved().ClearTaskDataById(taskId);
  replaced_ = taskId;
  CreateRandomTask();
  replaced_ = -1;
}

static TaskDifficulty RollDifficulty(const std::vector<int>& chance) {
  int roll = Random::Range(0, 100);
  if (chance.empty() || roll <= chance[0]) return TaskDifficulty::Easy;
  return chance.size() < 2 || roll <= chance[1] ? TaskDifficulty::Normal : TaskDifficulty::Hard;
}

static std::vector<const TaskItem*> PoolOf(TaskDifficulty difficulty) {
  std::vector<const TaskItem*> pool;
  for (const TaskItem& task : DailyQuestManager::tableConfigs->tasks)
    if (task.difficulty == difficulty && GameUtils::IsFeatureUnlocked(task.unlockData)) pool.push_back(&task);
  return pool;
}

void DailyQuestManager::CreateRandomTask() {
  newestTaskId = -1;
  const auto& segments = tableConfigs->segments;
  if (segments.empty()) return;
  auto stage = std::min(static_cast<size_t>(std::max(0, Saved().SegmentStage())), segments.size() - 1);
  auto pool = PoolOf(RollDifficulty(segments[stage].difficultyChance));
  // One without any task gives way to the easiest that has some.
  for (auto other : {TaskDifficulty::Easy, TaskDifficulty::Normal, TaskDifficulty::Hard})
    if (pool.empty()) pool = PoolOf(other);
  Random::Shuffle(pool);
  auto drawn = std::ranges::find_if(pool, [](const TaskItem* task) { return CanDraw(*task); });
  if (drawn != pool.end()) Store(**drawn);
}

bool DailyQuestManager::CanDraw(const TaskItem& task) {
  DataDailyQuest& saved = Saved();
  const auto& held = saved.GetAllTaskData();
  auto isIn = [&](const std::string& list) { return std::ranges::count(ReadNumbers(list), task.id) > 0; };
  if (task.id == replaced_ || isIn(saved.GetRepeatOnlyOnceList()) ||
      isIn(saved.GetRepeatOncePerCycleList()) || !ButtonGoTask::IsOpen(task.goActionType))
    return false;
  if (std::ranges::any_of(task.exclude, [&](int other) { return held.Has(other); })) return false;
  for (const auto& [id, other] : held)
    if (other.type == static_cast<int>(task.type)) return false;

  switch (task.countConfig.countType) {
    case TaskCountType::ConnectToFacebook:
      return !FacebookManager().IsLogin() || DataLoginUtils::FaceBookId().empty();
    case TaskCountType::UpgradeItemSpecific: {
      auto item = UpgradeUtils::GetItemCanUpgradeInAllUnlockedRest(task.countConfig.upgradeStar);
      if (!item) return false;
      saved.SetRestIdUpgradeItem(item->first);
      saved.SetUpgradeItemId(item->second->id);
      return true;
    }
    case TaskCountType::Decorate: {
      int item = Decorate::DecorateManager::FindItemToDecorate();
      if (item == -1) return false;
      saved.SetDecorateItemId(item);
      saved.SetDecorateResId(GameUtils::GetNewestRestId() + 1);
      return true;
    }
    default:
      return true;
  }
}

void DailyQuestManager::Store(const TaskItem& task) {
  if (task.countConfig.countType == TaskCountType::WinLevelSpecific)
    Saved().SetRestIdWinSpecific(GetRestIdForTaskWinLevelSpecific());
  TaskData data;
  data.id = task.id;
  data.type = static_cast<int>(task.type);
  data.rt = EndOf(tableConfigs->taskCooldown);
  if (!task.reward.empty() && task.reward[0].type == RewardType::RandomBoost) {
    data.rw = static_cast<int>(GameUtils::GetRandomBoostReward(1).at(0));
    data.ra = tableConfigs->randomBoostNum;
  }
  Saved().SaveModel(data);
  newestTaskId = task.id;
}

// The one where the player has come least far.
int DailyQuestManager::GetRestIdForTaskWinLevelSpecific() {
  std::vector<int> open;
  for (const MapData& map : RestDataManager::GetListMapData())
    if (RestDataManager::CanPlayNow(map.rest_id)) open.push_back(map.rest_id);
  if (open.size() < 2) return 1;
  return *std::ranges::min_element(open, {},
                                   [](int id) { return DataManager::Get().GetDataMap(id).Level(); });
}

// --- time

static std::optional<int> SecondsUntil(const std::string& time) {
  auto end = DateTime::Parse(time);
  return end ? std::optional(end->SecondsSince(DateTime::Now())) : std::nullopt;
}

bool DailyQuestManager::HasTaskExpired(const TaskData& task) {
  return SecondsUntil(task.rt).value_or(-1) < 0;
}
int DailyQuestManager::GetTaskTimeLeft(int taskId) {
  return SecondsUntil(Saved().GetTaskDataById(taskId).rt).value_or(-1);
}

bool DailyQuestManager::ReplaceFirstExpiredTask() {
  for (const auto& [id, saved] : Saved().GetAllTaskData()) {
    const TaskItem* task = FindTask(id);
    if (task && (IsComplete(*task) || !HasTaskExpired(saved))) continue;
    ReplaceTask(id);
    return true;
  }
  return false;
}

int DailyQuestManager::GetCycleTimeLeft() { return SecondsUntil(Saved().CycleRefreshTime()).value_or(-1); }

// What was written while the clock was ahead may end in years, but no wait is longer than it can be.
static bool IsTooLong(const std::string& end, int wait) {
  return SecondsUntil(end).value_or(0) > std::max(2, wait);
}

static void ShortenWaits() {
  const TableDailyQuest& table = *DailyQuestManager::tableConfigs;
  DataDailyQuest& saved = Saved();
  auto tasks = saved.GetAllTaskData();
  for (auto& [id, task] : tasks) {
    if (!IsTooLong(task.rt, table.taskCooldown)) continue;
    task.rt = EndOf(table.taskCooldown);
    saved.SaveModel(task);
  }
  if (IsTooLong(saved.CycleRefreshTime(), table.cycleCooldown))
    saved.SetCycleRefreshTime(EndOf(table.cycleCooldown));
}

// One that ended less than a day ago is left to the screens, which show its end.
void DailyQuestManager::CheckResetCycle() {
  ShortenWaits();
  auto end = DateTime::Parse(Saved().CycleRefreshTime());
  if (!end || DateTime::Now() - *end > kDay) StartCycle();
}

void DailyQuestManager::StartCycle() {
  DataDailyQuest& saved = Saved();
  saved.SetCycleRefreshTime(EndOf(tableConfigs->cycleCooldown));
  saved.SetSegmentStage(0);
  saved.SetSegmentScore(0);
  saved.ResetRepeatOncePerCycleList();
  EventManager::Fire(CycleExpiredEvent{});
}

void DailyQuestManager::CheckResetAdsLimit() {
  auto begun = DateTime::Parse(Saved().AdsLimitTime());
  DateTime now = DateTime::Now();
  if (begun && now - *begun <= kDay && now.Day() == begun->Day()) return;
  Saved().SetAdsLimit(0);
  Saved().SetAdsLimitTime(now.ToString());
}

bool DailyQuestManager::CanReplaceByAds() { return Saved().AdsLimit() < tableConfigs->adsLimit; }
