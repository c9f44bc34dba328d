/*
 * Fills the daily happiness popup with the day's number, its tasks and the streak of days, and
 * fills it again when a stage has been claimed. Both ways go through Init, which asks
 * DailyHappinessManager afresh, so nothing shown has to be updated piece by piece.
 */
#include "game/goals/happiness/UIDailyHappiness.h"

#include "engine/time/Tween.h"
#include "game/core/EventManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/tables/TableDailyHappiness.h"
#include "game/goals/happiness/DailyHappinessManager.h"
#include "game/goals/happiness/HappinessItem.h"
#include "game/ui/top_bar/ShowsTopBar.h"

namespace DailyHappiness {

COMPONENT(UIDailyHappiness);

void UIDailyHappiness::OnShow() {
  UIPopup::OnShow();
  node().Stretch();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarGem, false);
  EventManager::Subscribe(this, &UIDailyHappiness::OnStageClaimed);
  Init();
}

void UIDailyHappiness::Init() {
  // Goes first, so that the day and tasks read below already follow a reset of the streak.
  DailyHappinessManager::CheckResetDayStreak();
  const DayConfig* day = DailyHappinessManager::GetCurrentDay();
  // Without a current day the title says day 1.
  I18nExtension::SetTextI18n(txtDay.Get(), "DailyHappiness/txt_day",
                             {{"DAY", std::to_string(day ? day->day : 1)}});
  scrollView->Fill("happiness_item", DailyHappinessManager::GetTasks(), &HappinessItem::Init);
  dayStreak->InitUI();
  HidePreventTouch();
}

void UIDailyHappiness::OnStageClaimed(ClaimStageEvent) {
  Tween::Delay(this, 0.2f, {this, &UIDailyHappiness::Init}).UseRealTime();
}

}  // namespace DailyHappiness
