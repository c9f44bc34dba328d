#pragma once

#include <vector>

#include "engine/object/Action.h"
#include "game/data/tables/TableSocial.h"
#include "game/social/league/LeagueRules.h"

namespace Social {

// Quests that all members of a team work on. There are none yet.
class TeamQuestManager : public LeagueRules {
 public:
  static inline std::vector<QuestConfig> quests;

  static void OnGameWin(int) {}
  static void AddQuestScore(CountType, int) {}
  static void AddDummyScore() {}
  static bool HasTimeEvent() { return false; }
  static int GetCurrentEventId() { return 0; }
  static Action<> CanAutoPopupTeamQuestIntro() { return {}; }
};

}  // namespace Social
