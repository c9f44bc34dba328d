#include "game/goals/daily_quests/DailyQuestController.h"

#include "game/data/GameUtils.h"
#include "game/goals/daily_quests/DailyQuestItem.h"
#include "game/goals/daily_quests/DailyQuestManager.h"
#include "game/ui/lessons/TutorialGetPosition.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(DailyQuestController);

void DailyQuestController::OnShow() {
  UIPopup::OnShow();
  node().Stretch();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarFull, false, GameUtils::GetNewestRegionId(), true, false);
  for (const TaskItem& task : DailyQuestManager::GetAvailableTaskList()) quests_.push_back(task.id);
  scrollView->Init(static_cast<int>(quests_.size()), this, &DailyQuestController::MakeRow);
  if (Node* first = scrollView->ShownRow(0))
    TutorialGetPosition::Mark(Present(first->GetComponent<DailyQuestItem>()).btnGo->node(), "quest_go");
}

Node* DailyQuestController::MakeRow(int index) {
  auto* row = scrollView->NewRow<DailyQuestItem>("task_item");
  row->Show(quests_[static_cast<size_t>(index)]);
  return &row->node();
}

void DailyQuestController::SetQuest(const Node& row, int taskId) {
  int index = scrollView->IndexOf(row);
  if (index >= 0) quests_[static_cast<size_t>(index)] = taskId;
}

void DailyQuestController::OnClickBtnGo() {
  if (Node* first = scrollView->ShownRow(0)) Present(first->GetComponent<DailyQuestItem>()).OnClickBtnGo();
}
