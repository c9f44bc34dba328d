#pragma once

#include "game/data/RecordItem.h"

struct TaskData {
  int id = 0;
  int type = 0;
  int sc = 0;            // progress
  int cl = 0;            // 1 while complete and not yet claimed
  int rw = -1, ra = -1;  // kind and amount of a reward drawn by lot; -1 for none
  int st = 0;            // 1 once shown
  std::string rt;        // when it is replaced
  FIELDS(TaskData, id, type, sc, cl, rw, ra, st, rt)
};

// The daily tasks, and the cycle in which they are given.
class DataDailyQuest : public RecordItem<TaskData> {
 public:
  using RecordItem::RecordItem;

  SAVED_INT(FirstTimeOpen, "fto", 0)
  SAVED_INT(RestIdWinSpecific, "riws", 0)
  SAVED_INT(SegmentScore, "ssc", 0)
  SAVED_INT(SegmentStage, "sst", 0)
  SAVED_INT(UpgradeItemId, "ugi", 0)
  SAVED_INT(RestIdUpgradeItem, "riui", 0)
  SAVED_TEXT(CycleRefreshTime, "crt", "")
  SAVED_INT(AdsLimit, "al", 0)
  SAVED_TEXT(AdsLimitTime, "alt", "")
  SAVED_INT(DecorateItemId, "deco", 0)
  SAVED_INT(DecorateResId, "d_res", 0)

  // Progress toward a goal; `force` sets it. Fires TaskDataChangeEvent.
  void AddScore(int taskId, int score, int goal, bool force = false);
  void SaveModel(const TaskData& data) { PutRecord(data); }
  void SetWaitingForClaim(int taskId, int claim);
  void SetShowTaskKey(int taskId, int value);
  TaskData GetTaskDataById(int taskId) { return GetRecord(taskId); }
  const Records& GetAllTaskData() { return GetRecords(); }
  const Records& GetDailyQuestDataDict() { return GetRecords(); }
  void ClearTaskDataById(int taskId);

  // Tasks already given, as JSON lists of their numbers: those that come once, and those that come once a
  // cycle.
  std::string GetRepeatOnlyOnceList() { return GetString("rol", ""); }
  void SetRepeatOnlyOnceList(int taskId);
  std::string GetRepeatOncePerCycleList() { return GetString("ropc", ""); }
  void SetRepeatOncePerCycleList(int taskId);
  void ResetRepeatOncePerCycleList() { SetString("ropc", "[]"); }

 protected:
  // Tasks come and go by the clock. What they pay is in the balances.
  bool IsWon(std::string_view) const override { return false; }
};
