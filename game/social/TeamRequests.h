/*
 * Gives each team call a type of its own, which ties the action and its fields to the reply
 * expected for it. A request is complete once constructed, and its Result type tells the sender
 * how to read the answer. Calls that change something mostly use the plain reply, so fresh data
 * has to be fetched by a separate request.
 */
#pragma once

#include "game/server/requests/APIBase.h"
#include "game/server/requests/RecordReply.h"
#include "game/social/TeamRecords.h"

// Every request about teams. The server knows by the login who asks; APITeamManager sends them.
namespace Social {

template <class Reply = APIResultBase>
struct TeamRequest : APIRequest<Reply> {
  // Adds the prefix, so "join" becomes "team/join". The derived types pass only the action, which
  // has to match the server's spelling.
  explicit TeamRequest(const char* action, Json::Map fields = {})
      : APIRequest<Reply>(std::string("team/") + action, std::move(fields), APIBase::Asker::Unnamed) {}
};

using APITeamListResult = RecordReply<TeamListData>;
// Has its own reading step because a player without a team gets no list of members, and because
// the members are sorted as they arrive. Both requests that use it therefore deliver the same
// order.
struct APITeamInfoResult : RecordReply<TeamInfoData> {
 protected:
  void ReadPayload() override;
};

struct APISearchTeam : TeamRequest<APITeamListResult> {
  explicit APISearchTeam(const std::string& name) : TeamRequest("search", {{"name", name}}) {}
};
struct APICreateTeam : TeamRequest<> {
  explicit APICreateTeam(const CreateTeamData& team);
};
struct APIJoinTeam : TeamRequest<> {
  APIJoinTeam(int teamId, int teamToLeave);  // 0 if there is none to leave
};
struct APIGetTeamInfo : TeamRequest<APITeamInfoResult> {
  explicit APIGetTeamInfo(int teamId) : TeamRequest("get_team_info", {{"team_id", teamId}}) {}
};
// Takes no team id, unlike APIGetTeamInfo.
struct APIGetMyTeam : TeamRequest<APITeamInfoResult> {
  APIGetMyTeam() : TeamRequest("get_my_team") {}
};
struct APILeaveTeam : TeamRequest<> {
  explicit APILeaveTeam(int teamId) : TeamRequest("leave", {{"team_id", teamId}}) {}
};
struct APIEditTeam : TeamRequest<> {
  APIEditTeam(int teamId, const CreateTeamData& team);
};
struct APIChangeRole : TeamRequest<> {
  // The role travels as the number of its enum, 1, 888 or 999, so those values are part of the
  // protocol and cannot be renumbered here alone.
  APIChangeRole(int teamId, int memberId, TeamMemberRole role)
      : TeamRequest("change_role",
                    {{"team_id", teamId}, {"member_id", memberId}, {"new_role", static_cast<int>(role)}}) {}
};
// The team's side of joining: the reply lists players who ask to come in. APIGetListRequestMe is
// the other side and lists teams.
struct APIGetListMemberRequest : TeamRequest<RecordReply<MemberRequestInfo>> {
  explicit APIGetListMemberRequest(int teamId) : TeamRequest("list_request", {{"team_id", teamId}}) {}
};
struct APIAcceptMemberRequest : TeamRequest<> {
  APIAcceptMemberRequest(int teamId, int memberId)
      : TeamRequest("accept_request", {{"team_id", teamId}, {"member_id", memberId}}) {}
};
struct APIRejectMemberRequest : TeamRequest<> {
  APIRejectMemberRequest(int teamId, int memberId)
      : TeamRequest("reject_request", {{"team_id", teamId}, {"member_id", memberId}}) {}
};
struct APIKickMember : TeamRequest<> {
  APIKickMember(int teamId, int memberId)
      : TeamRequest("kick_member", {{"team_id", teamId}, {"member_id", memberId}}) {}
};
struct APIGetSuggestTeam : TeamRequest<APITeamListResult> {
  APIGetSuggestTeam(int level, const std::string& country)
      : TeamRequest("suggest_team", {{"level", level}, {"country", country}}) {}
};
struct APIGetTopTeam : TeamRequest<APITeamListResult> {
  // The enum value is the index into kTopTypeNames, so country, which is 1, sends "country". A new
  // TopType needs its name at the same place in that array.
  APIGetTopTeam(const std::string& country, TopType type)
      : TeamRequest("top_team", {{"country", country}, {"top_type", kTopTypeNames[static_cast<int>(type)]}}) {
  }
};
struct APIGetTopPlayer : TeamRequest<RecordReply<TopPlayerData>> {
  APIGetTopPlayer(const std::string& country, TopType type)
      : TeamRequest("top_player",
                    {{"country", country}, {"top_type", kTopTypeNames[static_cast<int>(type)]}}) {}
};
struct APIGetListRequestMe : TeamRequest<RecordReply<ListRequestMeData>> {
  APIGetListRequestMe() : TeamRequest("list_request_me") {}
};
struct APICancelRequestMe : TeamRequest<> {
  explicit APICancelRequestMe(int teamId) : TeamRequest("cancel_request_me", {{"team_id", teamId}}) {}
};
// Asks for many teams in one request. The ids go out as a JSON list, and the reply is a map from
// number to team instead of a list.
struct APIGetTeamInfoList : TeamRequest<RecordReply<TeamInfoListData>> {
  explicit APIGetTeamInfoList(const std::vector<int>& teamIds)
      : TeamRequest("get_team_info_list", {{"team_ids", ToJson(teamIds)}}) {}
};

}  // namespace Social
