#pragma once

#include <vector>

#include "engine/object/Action.h"
#include "game/data/tables/TableSocial.h"

namespace Social {

// Quests that all members of a team work on. There are none yet.
class TeamQuestManager {
 public:
  static inline std::vector<QuestConfig> quests;

  static void OnGameWin(int) {}
  static void AddQuestScore(CountType, int) {}
  static Action<> CanAutoPopupTeamQuestIntro() { return {}; }
  static Action<> CanAutoPopupLeagueEnd() { return {}; }
};

}  // namespace Social
