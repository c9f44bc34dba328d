/*
 * Brings stored achievement progress and the list order up to date when the map's button starts,
 * and lets lapsed streaks go once the button is pressed.
 */
#include "game/goals/achievements/AchievementBtnMap.h"

#include "game/goals/achievements/AchievementManager.h"

COMPONENT(AchievementBtnMap);

void AchievementBtnMap::OnStart() {
  AchievementManager::CountWhatIsDone();
  AchievementManager::SortListAchievement();
}

bool AchievementBtnMap::HasNews() { return AchievementManager::HasCompleteItem(); }

void AchievementBtnMap::Open() {
  MapButton::Open();
  AchievementManager::CheckResetWinLevelInOneDay();
  AchievementManager::CheckResetDailyBonus();
}
