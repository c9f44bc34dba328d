#include "game/goals/daily_quests/DailyQuestController.h"

#include "game/core/GameUtils.h"
#include "game/goals/daily_quests/DailyQuestItem.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/map/TutorialGetPosition.h"
#include "game/ui/top_bar/TopBarManager.h"

COMPONENT(DailyQuestController);

void DailyQuestController::OnShow() {
  UIPopup::OnShow();
  node().Stretch();
  TopBarManager::Instance().ShowTopBarFull(false, GameUtils::GetNewestRegionId(), true);
  scrollView->Fill("task_item", DailyQuestManager::GetAvailableTaskList(), &DailyQuestItem::Init);
  if (Node* first = scrollView->ShownRow(0))
    TutorialGetPosition::Mark(Present(first->GetComponent<DailyQuestItem>()).btnGo->node(), "quest_go");
}

void DailyQuestController::OnClickBtnClose() {
  UIPopup::OnClickBtnClose();
  TopBarManager::Instance().UpdateTopBarConfig();
}

void DailyQuestController::OnClickBtnGo() {
  if (Node* first = scrollView->ShownRow(0)) Present(first->GetComponent<DailyQuestItem>()).OnClickBtnGo();
}
