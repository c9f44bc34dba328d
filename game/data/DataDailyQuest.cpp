/*
 * Changes progress and marks in the task records, and keeps the lists of tasks already given.
 * AddScore creates a missing record; the setters for claim and shown marks skip a task without
 * one.
 */
#include "game/data/DataDailyQuest.h"

#include "game/core/EventManager.h"
#include "game/core/events/GoalEvents.h"
#include "game/data/DataUtils.h"

// With 8 saved, a goal of 10 and a score of 3, sc becomes 11 and cl 1; a forced 0 afterwards
// resets sc but leaves cl at 1.
void DataDailyQuest::AddScore(int taskId, int score, int goal, bool force) {
  TaskData& task = EditRecord(taskId);
  task.sc = force ? score : Sum(task.sc, score);
  // A task once complete stays so until it is claimed.
  if (task.sc >= goal) task.cl = 1;
  CommitRecord(taskId);
  EventManager::Fire(TaskDataChangeEvent{});
}
void DataDailyQuest::SetWaitingForClaim(int taskId, int claim) {
  if (GetRecords().Has(taskId)) SetField(taskId, &TaskData::cl, claim);
}
void DataDailyQuest::SetShowTaskKey(int taskId, int value) {
  if (GetRecords().Has(taskId)) SetField(taskId, &TaskData::st, value);
}

void DataDailyQuest::ClearTaskDataById(int taskId) {
  // Without a record, no deletion is noted and nothing is saved.
  if (!GetRecords().Remove(taskId)) return;
  if (!IsLoose()) DataUtils::AddDeletedKey(GetObjectKey(), std::to_string(taskId));
  SaveRecords();
}

void DataDailyQuest::SetRepeatOnlyOnceList(int taskId) {
  SetString("rol", AppendNumber(GetRepeatOnlyOnceList(), taskId));
}
void DataDailyQuest::SetRepeatOncePerCycleList(int taskId) {
  SetString("ropc", AppendNumber(GetRepeatOncePerCycleList(), taskId));
}
