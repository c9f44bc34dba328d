#include "game/goals/daily_quests/DailyQuestController.h"

#include "game/core/GameUtils.h"
#include "game/goals/daily_quests/DailyQuestItem.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/map/TutorialGetPosition.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(DailyQuestController);

void DailyQuestController::OnShow() {
  UIPopup::OnShow();
  node().Stretch();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarFull, false, GameUtils::GetNewestRegionId(), true, false);
  scrollView->Fill("task_item", DailyQuestManager::GetAvailableTaskList(), &DailyQuestItem::Init);
  if (Node* first = scrollView->ShownRow(0))
    TutorialGetPosition::Mark(Present(first->GetComponent<DailyQuestItem>()).btnGo->node(), "quest_go");
}

void DailyQuestController::OnClickBtnGo() {
  if (Node* first = scrollView->ShownRow(0)) Present(first->GetComponent<DailyQuestItem>()).OnClickBtnGo();
}
