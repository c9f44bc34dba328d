/*
 * Shows the achievement rows in a scrolling list over the map, working on a copy of the sorted
 * database taken when the popup opens. Score changes only refresh the rows where they stand, and
 * the new order is worked out when the popup is destroyed.
 */
#include "game/goals/achievements/AchievementController.h"

#include "game/data/DataManager.h"
#include "game/data/DataTutorial.h"
#include "game/goals/achievements/AchievementItem.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/map/TutorialMapManager.h"
#include "game/ui/lessons/TutorialGetPosition.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(AchievementController);

void AchievementController::OnShow() {
  UIPopup::OnShow();
  node().Stretch();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarCoinGem, false, -2);
  // A copy, because claiming an upgrade step sorts the database again on the map, and rows fetched
  // by index would then change places under the player's finger.
  listAchievementData = AchievementManager::database;
  scrollView->Init(static_cast<int>(listAchievementData.size()), this,
                   &AchievementController::OnGetItemByIndex);
  DataManager::Get().tutorial.SetInt("achievement_map", 1);  // who is here knows the way
  CheckLesson();
  AchievementManager::OnAchievementDataChangeEvent.Add({scrollView.Get(), &ListView::RefreshAllShown});
}

Node* AchievementController::OnGetItemByIndex(int index) {
  auto* item = scrollView->NewRow<AchievementItem>("achievement_item");
  item->Init(listAchievementData[static_cast<size_t>(index)]);
  return &item->node();
}

static constexpr const char* kLesson = "achievement";

void AchievementController::CheckLesson() {
  // The lesson needs a reward to claim. Sorting puts completed rows first, so row 0 is the one
  // whose claim button gets marked.
  if (!AchievementManager::HasCompleteItem() || DataManager::Get().tutorial.GetInt(kLesson) == 1) return;
  if (Node* first = scrollView->ShownRow(0))
    TutorialGetPosition::Mark(Present(first->GetComponent<AchievementItem>()).btnClaim->node(), "achi_claim");
  TutorialMapManager::Instance().CheckCustomTut2(kLesson);
}

void AchievementController::OnClickFirstCompletedAchievement() {
  if (Node* first = scrollView->ShownRow(0))
    Present(first->GetComponent<AchievementItem>()).OnClickBtnClaim();
}

void AchievementController::OnDestroy() {
  SingletonOnce::OnDestroy();
  AchievementManager::SortListAchievement();
}
