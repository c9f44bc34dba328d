#include "game/goals/daily_quests/DailyQuestButton.h"

#include "engine/time/Tween.h"
#include "game/data/DataDailyQuest.h"
#include "game/data/DataManager.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/goals/daily_quests/DailyQuestController.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/ui/popups/Popups.h"

COMPONENT(DailyQuestButton);

static void FollowClock() {
  DailyQuestManager::CheckResetCycle();
  DailyQuestManager::CheckResetAdsLimit();
}

void DailyQuestButton::OnStart() {
  newTaskAnim->MoveToFirst();
  if (DailyQuestManager::IsUnlocked()) FollowClock();
}

void DailyQuestButton::CatchUp() {
  if (DailyQuestManager::GetCycleTimeLeft() < 1) DailyQuestManager::StartCycle();
  if (!DailyQuestController::Instance() && DailyQuestManager::ReplaceFirstExpiredTask()) MoveTaskAnim();
}

int DailyQuestButton::SecondsLeft() { return DailyQuestManager::GetCycleTimeLeft(); }
bool DailyQuestButton::HasNews() { return DailyQuestManager::HasCompleteTask(); }

void DailyQuestButton::MoveTaskAnim() {
  if (newTaskAnim->activeSelf()) return;
  newTaskAnim->SetActive(true);
  // Upwards: there are buttons on both sides.
  Tween::LocalMoveY(newTaskAnim.Get(), newTaskAnim->LocalPosition().y + 112, 1.5f)
      .SetLoops(2, true)
      .OnComplete({this, [this] { newTaskAnim->SetActive(false); }});
}

void DailyQuestButton::OnClickBtnDailyQuest() {
  DataDailyQuest& saved = DataManager::Get().dailyQuest;
  if (saved.FirstTimeOpen() == 0) {
    DailyQuestManager::CreateRandomTaskList();
    saved.SetFirstTimeOpen(1);
  }
  FollowClock();
  Popups::Open<DailyQuestController>();
  GameAnalytics::TrackEvent("ClickBtnDailyQuest");
}
