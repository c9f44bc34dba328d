#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/object/Action.h"
#include "game/social/TeamRecords.h"

namespace Social {

// Asks the server about teams and keeps its answers. Each operation ends in exactly one of its two callbacks,
// after the event that it fires (TeamEvents.h, TeamScoreEvents.h).
class APITeamManager {
 public:
  // The player's own team; none while the player is in no team, which may become so at any moment.
  static inline std::shared_ptr<TeamInfoData> myTeamData;
  static inline bool getMyTeamDataSuccess = false;
  static inline bool isMyTeamKnown = false;                  // also if there is none
  static inline std::shared_ptr<TeamInfoData> teamInfoData;  // the team looked at last
  static inline std::vector<TeamData> listSearchTeamData, listSuggestTeam, listTopTeamGlobal,
      listTopTeamLocal;
  static inline std::vector<TeamData> listRequestMe;            // the teams that the player asked to join
  static inline std::vector<TeamMemberData> listMemberRequest;  // who asks to join the player's team
  static inline std::vector<TopMemberData> listTopPlayerGlobal, listTopPlayerLocal;

  static void SearchTeam(const std::string& name, Action<> onSuccess = {}, Action<> onFailed = {});
  static void CreateTeam(const CreateTeamData& team, Action<> onSuccess = {}, Action<> onFailed = {});
  // Leaves the player's team for it, if there is one and the other lets them in.
  static void JoinTeam(int teamId, TeamType type, Action<> onSuccess = {}, Action<> onFailed = {});
  static void GetTeamInfo(int teamId, Action<> onSuccess = {}, Action<> onFailed = {});
  static void GetMyTeam(Action<> onSuccess = {}, Action<> onFailed = {}, bool isChangeMember = false,
                        bool showIndicator = false);
  static void LeaveTeam(int teamId, Action<> onSuccess = {}, Action<> onFailed = {});
  static void EditTeam(const CreateTeamData& team, Action<> onSuccess = {}, Action<> onFailed = {});
  static void ChangeRole(int teamId, int memberId, TeamMemberRole role, Action<> onSuccess = {},
                         Action<> onFailed = {});
  static void GetListMemberRequest(int teamId, Action<> onSuccess = {}, Action<> onFailed = {},
                                   bool showIndicator = false);
  static void AcceptMemberRequest(int teamId, int memberId, Action<> onSuccess = {}, Action<> onFailed = {});
  static void RejectMemberRequest(int teamId, int memberId, Action<> onSuccess = {}, Action<> onFailed = {});
  static void KickMember(int teamId, int memberId, Action<> onSuccess = {}, Action<> onFailed = {});
  // These three answer at once while their list is kept.
  static void GetSuggestTeam(int level, const std::string& countryCode, Action<> onSuccess = {},
                             Action<> onFailed = {});
  static void GetTopTeamGlobal(const std::string& country, Action<> onSuccess = {}, Action<> onFailed = {});
  static void GetTopTeamLocal(const std::string& country, Action<> onSuccess = {}, Action<> onFailed = {});
  static void GetTopPlayerGlobal(const std::string& country, Action<> onSuccess = {}, Action<> onFailed = {});
  static void GetTopPlayerLocal(const std::string& country, Action<> onSuccess = {}, Action<> onFailed = {});
  static void GetListRequestMe(Action<> onSuccess = {}, Action<> onFailed = {});
  static void GetCancelRequestMe(int teamId, Action<> onSuccess = {}, Action<> onFailed = {});
  // Keeps nothing: it only tells whether the server answers for these teams.
  static void GetTeamInfoList(const std::vector<int>& teamIds, Action<> onSuccess = {},
                              Action<> onFailed = {});

  static void ResetListSuggestTeam();  // the next look asks the server again
  static void ResetMyTeamData();       // the player has left the team, or is somebody else now
};

}  // namespace Social
