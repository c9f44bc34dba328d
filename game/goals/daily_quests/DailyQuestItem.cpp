#include "game/goals/daily_quests/DailyQuestItem.h"

#include <algorithm>

#include "engine/time/Tween.h"
#include "game/core/EventManager.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataDailyQuest.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/Whereabouts.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/goals/daily_quests/ButtonGoTask.h"
#include "game/goals/daily_quests/DailyQuestController.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/monetisation/adverts/RewardedAdvert.h"
#include "game/ui/UIUtils.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/rewards/EffectUtil.h"

COMPONENT(DailyQuestItem);

static DataDailyQuest& Saved() { return DataManager::Get().dailyQuest; }

static void Track(const char* event, int taskId) { GameAnalytics::TrackEvent(event, {{"taskId", taskId}}); }

void DailyQuestItem::OnStart() {
  btnGo->AddListener({this, &DailyQuestItem::OnClickBtnGo});
  btnClaim->AddListener({this, &DailyQuestItem::OnClickBtnClaim});
  btnAdsRefresh->AddListener({this, &DailyQuestItem::OnClickBtnAdsRefresh});
  btnGemRefresh->AddListener({this, &DailyQuestItem::OnClickBtnGemRefresh});
  EventManager::Subscribe(this, &DailyQuestItem::OnTaskReplacedByAds);
  EventManager::Subscribe(this, &DailyQuestItem::OnTaskDataChanged);
}
void DailyQuestItem::Init(const TaskItem& task) {
  taskConfig = task;
  quest->SetActive(true);
  txtNoQuest->SetActive(false);
  DailyQuestManager::ShowContent(txtContent.Get(), task);
  GameRewardItem prize = DailyQuestManager::GetReward(task);
  reward->SetSprite(prize.GetIconName());
  txtAmount->SetText(UIUtils::GetRewardText(prize.number, prize.type));
  txtGemToRefresh->SetText(std::to_string(DailyQuestManager::tableConfigs->gemRefresh));
  cooldownTimer->format = &GameUtils::GetTimeStringFormat2;
  cooldownTimer->Stop();
  if (!DailyQuestManager::IsComplete(task))
    cooldownTimer->Begin([id = task.id] { return DailyQuestManager::GetTaskTimeLeft(id); },
                         {this, &DailyQuestItem::OnTimerOffCooldown});
  ShowProgress();
}

void DailyQuestItem::ShowProgress() {
  // One that was claimed just now stays as it is until the next takes its place.
  if (!Saved().GetAllTaskData().Has(taskConfig.id)) return;
  int goal = taskConfig.countConfig.goal, score = std::min(Saved().GetTaskDataById(taskConfig.id).sc, goal);
  txtTaskScore->SetText(std::to_string(score) + "/" + std::to_string(goal));
  imgProgressFill->SetFill(goal ? static_cast<float>(score) / static_cast<float>(goal) : 1);

  bool isComplete = DailyQuestManager::IsComplete(taskConfig);
  bool byAds = DailyQuestManager::CanReplaceByAds() && GameUtils::HasInternet() &&
               AllAdsManager::Instance().IsCanShowRewardedVideo();
  btnClaim->node().SetActive(isComplete);
  txtTaskCompleted->SetActive(isComplete);
  for (Node* open : {txtNewQuest.Get(), &txtTaskScore->node(), &cooldownTimer->node(), &btnGo->node()})
    open->SetActive(!isComplete);
  btnAdsRefresh->node().SetActive(!isComplete && byAds);
  btnGemRefresh->node().SetActive(!isComplete && !byAds);
  if (isComplete) cooldownTimer->Stop();
}

void DailyQuestItem::OnClickBtnGo() {
  int id = taskConfig.id;
  ButtonGoTask::Go(taskConfig.goActionType);
  Track("ClickBtnGoDailyQuest", id);
}

// --- the next quest

void DailyQuestItem::ShowNext(int taskId) {
  DailyQuestController::Instance()->SetQuest(node(), taskId);
  Show(taskId);
}

void DailyQuestItem::Show(int taskId) {
  if (const TaskItem* task = DailyQuestManager::FindTask(taskId)) return Init(*task);
  taskConfig = {};
  quest->SetActive(false);
  txtNoQuest->SetActive(true);
}

void DailyQuestItem::Replace() {
  // What was paid for the change may just have completed the quest.
  if (DailyQuestManager::IsComplete(taskConfig)) return;
  DailyQuestManager::ReplaceTask(taskConfig.id);
  ShowNext(DailyQuestManager::newestTaskId);
}

void DailyQuestItem::OnTimerOffCooldown() {
  Replace();
  EventManager::Fire(TaskExpiredEvent{});
}

void DailyQuestItem::OnClickBtnClaim() {
  TaskItem claimed = taskConfig;
  GameRewardItem prize = DailyQuestManager::GetReward(claimed);
  int stage = Saved().SegmentStage();
  if (!DailyQuestManager::Claim(claimed)) return;
  // What a completed stage brings is granted, too: all balances follow when its box opens.
  Action<> tell = &CurrencyManager::RaiseCurrencyEvent;
  if (Saved().SegmentStage() > stage) tell = {};
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Gift);
  btnClaim->node().SetActive(false);
  DailyQuestController::Instance()->ShowPreventTouch();
  EffectUtil::CreatOneItemReward(prize, &node(), &reward->node(), tell);
  // By then another row may have drawn one of its own.
  Tween::Delay(this, 2, [this, next = DailyQuestManager::newestTaskId] {
    DailyQuestController::Instance()->HidePreventTouch();
    ShowNext(next);
    EventManager::Fire(ClaimTaskEvent{});
  }).UseRealTime();
  Track("ClickBtnClaimDailyQuest", claimed.id);
}

void DailyQuestItem::OnClickBtnAdsRefresh() {
  RewardedAdvert::Watch(*btnAdsRefresh, "REPLACE_TASK_BY_ADS", {this, [this] {
                                                                  Saved().SetAdsLimit(Saved().AdsLimit() + 1);
                                                                  AchievementManager::CountWatchAds();
                                                                  Replace();
                                                                  EventManager::Fire(AdsRefreshTaskEvent{});
                                                                }});
  Track("ClickBtnAdsDailyQuest", taskConfig.id);
}

void DailyQuestItem::OnClickBtnGemRefresh() {
  int price = DailyQuestManager::tableConfigs->gemRefresh;
  if (CurrencyManager::GetGem() < price) return UIUtils::OfferGems(price);
  CurrencyManager::CostGem(price, {{"change_type", "REPLACE_TASK_DAILYQUEST"},
                                   {"location", GameAnalytics::GetTrackingLocation()},
                                   {"restaurant", GamePlay::Whereabouts::currentRes},
                                   {"level_format", GameAnalytics::GetLevelFormat()}});
  Replace();
  Track("ClickBtnGemDailyQuest", taskConfig.id);
}
