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
  if (DailyQuestItem* quest = QuestOfLesson()) TutorialGetPosition::Mark(quest->btnGo->node(), "quest_go");
}

// The first in the list that doesn't lead to a video.
DailyQuestItem* DailyQuestController::QuestOfLesson() const {
  for (Node* row : scrollView->ShownRows())
    if (auto* quest = row->GetComponent<DailyQuestItem>();
        quest->taskConfig.goActionType != TaskGoActionType::WatchAds)
      return quest;
  return nullptr;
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
  if (DailyQuestItem* quest = QuestOfLesson()) quest->OnClickBtnGo();
}
