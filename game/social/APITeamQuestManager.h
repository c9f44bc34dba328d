#pragma once

#include <memory>
#include <vector>

#include "engine/object/Action.h"
#include "game/social/TeamQuestRecords.h"

namespace Social {

// Asks the server about team quests. Nothing is asked yet.
class APITeamQuestManager {
 public:
  static void GetEventData() {}
  static void StarGame() {}
  static void GetTeamLeagueData(int, Action<>, Action<> onFailed, bool) { onFailed(); }
  static const LeagueData* GetDictLeagueData(int) { return nullptr; }
  static const std::vector<MemberScoreData>* GetDictMemberScores(int) { return nullptr; }
  static int HasRewardEventId() { return -1; }
  static void SetClaimEventReward(int, Action<> = {}, Action<> = {}) {}
  static void RefreshTeamQuestEventData(bool) {}
  static void ResetDictOurTeamData() {}
  static void ResetDictLeagueLeaderboard() {}
  static void ResetListEventReward() {}
};

}  // namespace Social
