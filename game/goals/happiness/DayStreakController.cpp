/*
 * Draws the current stage as a bar with one gift for each day, and presents the gift of a day just
 * finished. When the last task is done, touches are blocked while the bar grows; then the block is
 * lifted and the rewards are shown, and taking them fires ClaimStageEvent. The state comes from
 * DailyHappinessManager.
 */
#include "game/goals/happiness/DayStreakController.h"

#include <numeric>

#include "engine/time/Tween.h"
#include "game/core/EventManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/tables/TableDailyHappiness.h"
#include "game/goals/happiness/DailyHappinessManager.h"
#include "game/goals/happiness/UIDailyHappiness.h"
#include "game/ui/rewards/Rewards.h"

namespace DailyHappiness {

COMPONENT(DayStreakController);

void DayStreakController::OnStart() {
  EventManager::Subscribe(this, &DayStreakController::OnCompleteAllTasks);
}
void DayStreakController::InitUI() {
  std::vector<DayConfig> days = DailyHappinessManager::GetCurrentStageData();
  int done = DailyHappinessManager::GetCompletedDays();
  std::vector<int> steps(days.size());
  // Three days give steps 1, 2 and 3, so a score of 2 finished days ends right at the second gift.
  std::iota(steps.begin(), steps.end(), 1);
  bar->Init(0, static_cast<int>(days.size()), steps, [&](Node& node, int index) {
    const DayConfig& day = days[static_cast<size_t>(index)];
    auto& gift = Present(node.GetComponent<GoalGift>());
    I18nExtension::SetTextI18n(gift.txtGift.Get(), "DailyHappiness/txt_day",
                               {{"DAY", std::to_string(day.day)}});
    gift.Init(day.rewards, rewardBubble.Get(), index < done);
  });
  bar->ShowScore(done, 0.f);
}

// The gift was paid with the last task; here it is seen.
void DayStreakController::OnCompleteAllTasks(CompleteAllTasksEvent) {
  UIDailyHappiness::Instance()->ShowPreventTouch();
  bar->ShowScore(DailyHappinessManager::GetCompletedDays(), 0.8f);
  // The delay equals the time the bar takes to grow; change both together.
  Tween::Delay(this, 0.8f, {this, &DayStreakController::ShowGift}).UseRealTime();
}

void DayStreakController::ShowGift() {
  // Lifted before the test for a day, or the early return would leave the screen blocked.
  UIDailyHappiness::Instance()->HidePreventTouch();
  // Still the finished day: claiming does not move on, only CheckResetDayStreak does.
  const DayConfig* day = DailyHappinessManager::GetCurrentDay();
  if (!day) return;
  auto gifts = node().GetInChildren<GoalGift>(false);
  Vec3 from = gifts.empty() ? node().WorldPosition() : gifts.front()->node().WorldPosition();
  Rewards::Show(day->rewards, {.from = from, .onClaim = [] { EventManager::Fire(ClaimStageEvent{}); }});
}

}  // namespace DailyHappiness
