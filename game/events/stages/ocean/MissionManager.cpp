/*
 * Counts what the player does towards the missions and pays for the steps that are reached. The
 * game reports through the Count methods, which add to the saved score of each mission of that
 * kind. A mission's progress is a score and a number of claimed steps: GoalOf turns the latter
 * into the current goal, CanClaim compares the two, and Claim moves both on.
 */
#include "game/events/stages/ocean/MissionManager.h"

#include <algorithm>

#include "game/data/DataManager.h"
#include "game/data/DataOcean.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/stages/ocean/OceanManager.h"
#include "game/gameplay/LevelDataCount.h"

namespace EventOcean::MissionTab {

static DataOcean& Saved() { return DataManager::Get().ocean; }

bool MissionManager::CanAddScore() { return Saved().FirstTimeShow() == 1 && OceanManager::IsUnlocked(); }

void MissionManager::Count(MissionCountType type, int amount) {
  // Nothing is counted before the player has met the event, and amounts of zero or less never
  // reach the saved score.
  if (amount < 1 || !CanAddScore()) return;
  for (const MissionItemConfig& mission : missions)
    if (mission.countType == type) Saved().AddScore(mission.id, amount);
}

void MissionManager::OnGameWinEvent(const GamePlay::LevelDataCount& level) {
  CountCoinComboEarned(level.gold_combo);
  CountGuestServed(level.cusServed);
  // The win itself counts only when nothing was burnt or thrown away and no customer left; coins
  // and guests count either way.
  if (level.no_burn == 0 && level.no_trash == 0 && level.no_cus_leave == 0)
    CountWinLevelWithSpecificConditions();
}

// The step that is counted for; none once all are claimed.
static const int* GoalOf(const MissionItemConfig& mission) {
  // The pointer leads into the mission's own goals, so it is good only while that mission stays as
  // it is.
  auto step = static_cast<size_t>(Saved().GetMissionDataById(mission.id).cls);
  return step < mission.goals.size() ? &mission.goals[step] : nullptr;
}

bool MissionManager::CanClaim(const MissionItemConfig& mission) {
  const int* goal = GoalOf(mission);
  return goal && Saved().GetMissionDataById(mission.id).sc >= *goal;
}
bool MissionManager::HasUnclaimedMission() { return std::ranges::any_of(missions, CanClaim); }

void MissionManager::SortMissionItemsByCompletion() {
  for (MissionItemConfig& mission : missions) {
    const int* goal = GoalOf(mission);
    auto score = static_cast<float>(Saved().GetMissionDataById(mission.id).sc);
    // Not capped, so 15 of 10 gives 1.5 and goes before 10 of 10. A finished mission gets -1 and
    // sinks below one that has not begun, at 0. The goal is raised to at least 1 to avoid dividing
    // by zero.
    mission.percentDone = goal ? score / static_cast<float>(std::max(*goal, 1)) : -1;
  }
  std::ranges::stable_sort(missions, std::greater(), &MissionItemConfig::percentDone);
}

bool MissionManager::Claim(const MissionItemConfig& mission) {
  if (!CanClaim(mission)) return false;
  // Read before anything is saved: the analytics, the rewards and the goal to subtract all belong
  // to the step being claimed.
  int step = Saved().GetMissionDataById(mission.id).cls;
  AnalyticData told{{"missionId", mission.id}, {"claimStep", step}};
  GameAnalytics::TrackEvent("OCEAN_CLAIM_MISSION", told);
  auto index = static_cast<size_t>(step);
  if (index < mission.rewards.size())
    GameUtils::SaveListGameRewardItem(mission.rewards[index], false,
                                      {{"change_type", "OCEAN_CLAIM_MISSION"},
                                       {"location", "Map"},
                                       {"missionId", mission.id},
                                       {"claimStep", step}});
  // Only the goal is taken off: a score of 15 with a goal of 10 leaves 5 for the next step.
  Saved().SubtractScore(mission.id, mission.goals[index]);
  Saved().SetClaimStep(mission.id, step + 1);
  return true;
}

void MissionManager::ClaimAll() {
  // Ends because each claim raises the step until the goals run out or the score is too low. With
  // goals 5 and 10, a score of 17 goes to 12, then to 2.
  for (const MissionItemConfig& mission : missions)
    while (Claim(mission)) continue;
}

}  // namespace EventOcean::MissionTab
