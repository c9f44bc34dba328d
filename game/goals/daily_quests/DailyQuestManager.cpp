#include "game/goals/daily_quests/DailyQuestManager.h"

#include <algorithm>

#include "game/core/text/I18nExtension.h"
#include "game/data/DataDailyQuest.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableDailyQuest.h"
#include "game/data/tables/TableGlobal.h"
#include "game/events/stages/ocean/MissionManager.h"
#include "game/goals/chapters/ChapterUtils.h"
#include "game/progression/upgrades/UpgradeUtils.h"

static DataDailyQuest& Saved() { return DataManager::Get().dailyQuest; }

bool DailyQuestManager::IsUnlocked() {
  return tableConfigs && GameUtils::IsFeatureUnlocked(TableGlobal::Get().unlockDailyQuest);
}

// --- the tasks that are held

const TaskItem* DailyQuestManager::FindTask(int taskId) {
  auto task = std::ranges::find(tableConfigs->tasks, taskId, &TaskItem::id);
  return task == tableConfigs->tasks.end() ? nullptr : &*task;
}

std::vector<TaskItem> DailyQuestManager::GetAvailableTaskList() {
  std::vector<TaskItem> tasks;
  for (const auto& [id, saved] : Saved().GetAllTaskData())
    if (const TaskItem* task = FindTask(id)) tasks.push_back(*task);
  return tasks;
}

bool DailyQuestManager::IsComplete(const TaskItem& task) {
  const TaskData* saved = Saved().GetAllTaskData().Find(task.id);
  return saved && saved->sc >= task.countConfig.goal;
}

bool DailyQuestManager::HasCompleteTask() {
  return tableConfigs && std::ranges::any_of(GetAvailableTaskList(), IsComplete);
}

const TaskItem* DailyQuestManager::GetAvailableTaskToShowPopup() {
  if (!IsUnlocked()) return nullptr;
  for (const auto& [id, saved] : Saved().GetAllTaskData())
    if (const TaskItem* task = FindTask(id); task && saved.st == 0 && IsComplete(*task)) return task;
  return nullptr;
}

GameRewardItem DailyQuestManager::GetReward(const TaskItem& task) {
  if (task.reward.empty()) return {};
  TaskData saved = Saved().GetTaskDataById(task.id);
  if (task.reward[0].type != RewardType::RandomBoost) return task.reward[0];
  return {static_cast<RewardType>(saved.rw), saved.ra};
}

void DailyQuestManager::ShowContent(Text* label, const TaskItem& task) {
  DataDailyQuest& saved = Saved();
  const TaskCountConfig& count = task.countConfig;
  int deco = saved.DecorateResId(), upgraded = saved.RestIdUpgradeItem();
  I18nExtension::SetTextI18n(
      label, "DailyQuest/task_id_" + std::to_string(task.id),
      {{"GOAL", std::to_string(count.goal)},
       {"RES", GameUtils::GetRestaurantName(saved.RestIdWinSpecific())},
       {"RES_ID", GameUtils::GetRestaurantName(upgraded)},
       {"BOOST_TYPE", I18nExtension::GetTextI18n(ChapterUtils::GetI18nBoostKey(count.boostType))},
       {"UPGRADE_STAR", std::to_string(count.upgradeStar)},
       {"UPGRADE_ITEM", UpgradeUtils::GetItemNameI18N(upgraded, saved.UpgradeItemId())},
       {"DECO_ITEM", I18nExtension::GetTextI18n("Decorate/task_" + std::to_string(deco) + "_" +
                                                std::to_string(saved.DecorateItemId()))},
       {"DECO_RES", GameUtils::GetRestaurantName(deco)}});
}

// --- claiming

bool DailyQuestManager::Claim(const TaskItem& task) {
  if (!IsComplete(task)) return false;
  DataDailyQuest& saved = Saved();
  GameUtils::SaveGameRewardItem(GetReward(task), false,
                                {{"change_type", "CLAIM_TASK_DAILYQUEST"},
                                 {"location", GameAnalytics::GetTrackingLocation()},
                                 {"taskId", task.id}},
                                GATrackingItemType::REWARD);
  if (task.repeated == TaskRepeat::OnlyOnce) saved.SetRepeatOnlyOnceList(task.id);
  if (task.repeated == TaskRepeat::OncePerCycle) saved.SetRepeatOncePerCycleList(task.id);
  ReplaceTask(task.id);
  saved.SetSegmentScore(saved.SegmentScore() + 1);
  PaySegment();
  EventOcean::MissionTab::MissionManager::CountDailyTaskCompleted(1);
  return true;
}

int DailyQuestManager::GetMaxPoint() {
  // The last segment only closes the bar: it has no gift.
  const auto& segments = tableConfigs->segments;
  return segments.size() < 2 ? 0 : segments[segments.size() - 2].pointRequired;
}

void DailyQuestManager::PaySegment() {
  DataDailyQuest& saved = Saved();
  const auto& segments = tableConfigs->segments;
  int score = saved.SegmentScore(), stage = std::max(0, saved.SegmentStage());
  if (stage + 1 >= static_cast<int>(segments.size())) return;
  const SegmentConfig& segment = segments[static_cast<size_t>(stage)];
  if (score < segment.pointRequired || score > GetMaxPoint()) return;
  GameUtils::SaveListGameRewardItem(
      segment.rewards, false,
      {{"change_type", "CLAIM_SEGMENT_DAILYQUEST"}, {"location", GameAnalytics::GetTrackingLocation()}},
      GATrackingItemType::REWARD);
  saved.SetSegmentStage(stage + 1);
}

// --- counting

static void Count(TaskCountType type, int amount, auto matches) {
  if (amount == 0 || !DailyQuestManager::IsUnlocked()) return;
  for (const TaskItem& task : DailyQuestManager::GetAvailableTaskList())
    if (task.countConfig.countType == type && matches(task.countConfig))
      Saved().AddScore(task.id, amount, task.countConfig.goal);
}
static void Count(TaskCountType type, int amount = 1) {
  Count(type, amount, [](const TaskCountConfig&) { return true; });
}

void DailyQuestManager::OnGameWinEvent(int numCoin, int numSmile, int numCus, int resId, int numDish) {
  CountEarnCoin(numCoin, resId);
  CountEarnSmile(numSmile, resId);
  CountServeCustomer(numCus);
  CountWinLevelAny();
  CountWinLevelSpecific(resId);
  CountDishWithToppings(numDish);
}

void DailyQuestManager::CountBoostUse(int numBoost, const std::string& boostType) {
  Count(TaskCountType::BoostUseNormal, numBoost);
  Count(TaskCountType::BoostUseSpecific, numBoost,
        [&](const TaskCountConfig& count) { return count.boostType == boostType; });
}
void DailyQuestManager::CountEarnCoin(int numCoin, int resId) {
  Count(TaskCountType::CoinEarnNormal, numCoin);
  Count(TaskCountType::CoinEarnSpecific, numCoin,
        [=](const TaskCountConfig& count) { return count.resId == resId; });
}
void DailyQuestManager::CountEarnSmile(int numSmile, int resId) {
  Count(TaskCountType::SmileEarnNormal, numSmile);
  Count(TaskCountType::SmileEarnSpecific, numSmile,
        [=](const TaskCountConfig& count) { return count.resId == resId; });
}
void DailyQuestManager::CountUpgradeItem(int itemId, int resId, int starLevel) {
  if (resId != Saved().RestIdUpgradeItem() || itemId != Saved().UpgradeItemId()) return;
  Count(TaskCountType::UpgradeItemSpecific, 1,
        [=](const TaskCountConfig& count) { return count.upgradeStar == starLevel; });
}
void DailyQuestManager::CountWinLevelSpecific(int resId) {
  if (resId == Saved().RestIdWinSpecific()) Count(TaskCountType::WinLevelSpecific);
}
void DailyQuestManager::CountDecorateItem(int itemId) {
  if (itemId == Saved().DecorateItemId()) Count(TaskCountType::Decorate);
}
void DailyQuestManager::CountServeCustomer(int numCus) { Count(TaskCountType::ServeCustomer, numCus); }
void DailyQuestManager::CountGemSpend(int numGem) { Count(TaskCountType::GemSpend, numGem); }
void DailyQuestManager::CountWatchAds() { Count(TaskCountType::WatchAd); }
void DailyQuestManager::CountChatSendHeart() { Count(TaskCountType::ChatSendHeart); }
void DailyQuestManager::CountChatAskHeart() { Count(TaskCountType::ChatAskHeart); }
void DailyQuestManager::CountChatSendMsg() { Count(TaskCountType::ChatSendMsg); }
void DailyQuestManager::CountWinLevelAny() { Count(TaskCountType::WinLevelAny); }
void DailyQuestManager::CountDishWithToppings(int numDish) {
  Count(TaskCountType::AddToppingToDish, numDish);
}
void DailyQuestManager::CountCollectCupcake(int numCake) { Count(TaskCountType::CollectCupcake, numCake); }
void DailyQuestManager::CountConnectToFacebook() { Count(TaskCountType::ConnectToFacebook); }
void DailyQuestManager::CountBuyBoosterPack() { Count(TaskCountType::BuyBoosterPack); }
