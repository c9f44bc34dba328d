#pragma once

#include <vector>

#include "engine/object/Action.h"
#include "game/data/tables/TableSocial.h"
#include "game/social/league/LeagueRules.h"

enum class SpinWheelType;

namespace Social {

// The quests of a team's event: each member works on all of them, and each completion earns the team points,
// at once. Progress is the player's own, and grows beyond the goal until its points are claimed, which only
// shows them.
class TeamQuestManager : public LeagueRules {
 public:
  static inline std::vector<QuestConfig> quests;  // the nearest to its goal first, once the list was shown

  static bool HasTimeEvent();  // an event is running
  // Whether the player has points in the event that runs; yes while nobody knows.
  static bool HasPoints();
  static int GetCurrentEventId();
  static bool CanAddScore();
  static bool CanShowEventIcon();

  static void AddQuestScore(CountType countType, int score);
  static void OnGameWin(int coinEarned);
  static void CountSpinWheel(SpinWheelType spinWheelType);
  // Makes the player known to the event, who has just come into a team.
  static void AddDummyScore();

  static void SortQuestsByCompletionPercent();
  static int GetCompletions(const QuestConfig& quest);  // not yet claimed
  static bool HasPendingClaimQuest();
  static bool CanShownNotiPendingClaim() { return HasPendingClaimQuest(); }
  static int Claim(const QuestConfig& quest);  // the points of all completions
  static void SendPoints();                    // those that the server is not known to have
  static std::vector<GameRewardItem> GetRewardsByMemberRank(int rank);  // from 1; empty without a reward

  static Action<> CanAutoPopupTeamQuestIntro();
};

}  // namespace Social
