#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/data/OfPlayer.h"

class Text;
struct GameRewardItem;
struct TableDailyQuest;
struct TaskData;
struct TaskItem;

// The quests of the day: a few small tasks at a time, drawn from a pool, and a bar of gifts that fills with
// each one done until its cycle is over. Counts what the game reports. Everything saved is in DataDailyQuest.
class DailyQuestManager {
 public:
  static inline std::shared_ptr<const TableDailyQuest> tableConfigs;
  static inline int newestTaskId = -1;  // drawn last; -1 when nothing was left to draw

  static void SetData(std::shared_ptr<const TableDailyQuest> table);
  static bool IsUnlocked();

  // --- the tasks that are held. One that has left the table is none.
  static std::vector<TaskItem> GetAvailableTaskList();
  static const TaskItem* FindTask(int taskId);
  static bool IsComplete(const TaskItem& task);  // held, and done
  static bool HasCompleteTask();
  static GameRewardItem GetReward(const TaskItem& task);
  static void ShowContent(Text* label, const TaskItem& task);  // what is to be done

  // Pays the task, fills the bar, pays its gift if one is reached and puts another task in its place, all in
  // one frame. False if there is nothing to claim.
  static bool Claim(const TaskItem& task);

  // --- drawing
  static void CreateRandomTaskList();
  static void CreateRandomTask();
  static void ReplaceTask(int taskId);
  static bool HasTaskExpired(const TaskData& task);
  static int GetTaskTimeLeft(int taskId);  // seconds; -1 when unknown
  static bool ReplaceFirstExpiredTask();   // of those not done
  static int GetRestIdForTaskWinLevelSpecific();

  // --- the cycle of the bar
  static void CheckResetCycle();
  static void StartCycle();
  static int GetCycleTimeLeft();  // seconds; -1 when none has begun
  static int GetMaxPoint();       // at which the bar is full; 0 without a bar

  // --- tasks that can be replaced for an advert each day
  static void CheckResetAdsLimit();
  static bool CanReplaceByAds();

  // --- the announcement of a task that is done, once for each
  static const TaskItem* GetAvailableTaskToShowPopup();
  static bool HasCompleteTaskToShowPopUp() { return GetAvailableTaskToShowPopup() != nullptr; }

  // --- counting
  static void OnGameWinEvent(int numCoin, int numSmile, int numCus, int resId, int numDish);
  static void CountBoostUse(int numBoost, const std::string& boostType);
  static void CountServeCustomer(int numCus);
  static void CountGemSpend(int numGem);
  static void CountUpgradeItem(int itemId, int resId, int starLevel);
  static void CountEarnCoin(int numCoin, int resId);
  static void CountEarnSmile(int numSmile, int resId);
  static void CountWatchAds();
  static void CountChatSendHeart();
  static void CountChatAskHeart();
  static void CountChatSendMsg();
  static void CountWinLevelAny();
  static void CountWinLevelSpecific(int resId);
  static void CountDishWithToppings(int numDish);
  static void CountCollectCupcake(int numCake);
  static void CountConnectToFacebook();
  static void CountBuyBoosterPack();
  static void CountDecorateItem(int itemId);

 private:
  static void CheckResetTaskUnclaimed();
  static bool CanDraw(const TaskItem& task);
  static void PaySegment();
  static void Store(const TaskItem& task);
  static inline int replaced_ = -1;  // the task that makes room, which is not drawn again at once
  OF_PLAYER(newestTaskId, replaced_);
};
