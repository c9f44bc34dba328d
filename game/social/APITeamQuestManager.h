#pragma once

#include <map>
#include <vector>

#include "engine/object/Action.h"
#include "game/social/TeamQuestRecords.h"

namespace Social {

// Asks the server about the teams' quest events and keeps its answers. Its events are in TeamScoreEvents.h.
class APITeamQuestManager {
 public:
  static inline std::vector<int> listEventReward;  // events that are over and wait for their claim

  static void StarGame();
  static void GetEventData();  // waits for the server's clock
  static void ClearAllData();
  static void ResetData();  // the player's saved progress
  // In seconds, 0 or less once it is over.
  static int GetEventTimeLeft();  // to play
  static int GetTimeShowEvent();

  // Points with a number count once, however often they are sent.
  static void AddScore(int eventId, int score, Action<> onSuccess = {}, Action<> onFailed = {},
                       int claim = 0);
  // What is kept answers at once, unless the server must be asked.
  static void GetOurTeamScoreData(int eventId, Action<> onSuccess = {}, Action<> onFailed = {},
                                  bool forceCallApi = false, bool isClaimReward = false);
  static void GetTeamLeagueData(int eventId, Action<> onSuccess = {}, Action<> onFailed = {},
                                bool forceCallApi = false);
  static const OurTeamData* GetDictOurTeamScoreData(int eventId);
  static const std::vector<MemberScoreData>* GetDictMemberScores(int eventId);
  static const LeagueData* GetDictLeagueData(int eventId);
  // All members with their roles, those without points at the end.
  static void ProcessMemberInfo(std::vector<MemberScoreData> memberScores, int eventId, Action<> onSuccess);
  static void RefreshTeamQuestEventData(bool force = false);

  static void GetListWaitingClaim(Action<> onSuccess = {}, Action<> onFailed = {});
  static int HasRewardEventId() { return listEventReward.empty() ? -1 : listEventReward.front(); }
  // Says yes once for each event, and has noted in the saved game that its rewards were taken: grant them
  // within the call.
  static void SetClaimEventReward(int eventId, Action<> onSuccess = {}, Action<> onFailed = {});
  static void RemoveEventReward(int eventId);
  static std::vector<int> RemoveDuplicates(const std::vector<int>& numbers);  // the first of each stays

  // The team is another one now.
  static void ResetDictOurTeamData() { dictOurTeamData.clear(); }
  static void ResetDictLeagueLeaderboard() { dictLeagueData.clear(); }
  static void ResetListEventReward() { listEventReward.clear(); }

 private:
  static inline std::map<int, OurTeamData> dictOurTeamData;
  static inline std::map<int, LeagueData> dictLeagueData;
};

}  // namespace Social
