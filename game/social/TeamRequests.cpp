/*
 * Builds the team requests that need more than their arguments, and reads the reply that describes
 * a team with its members.
 */
#include "game/social/TeamRequests.h"

#include <algorithm>
#include <tuple>

#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"

namespace Social {

// The type goes out as its number. The league of CreateTeamData is not among the fields, so
// setting it changes nothing in these requests.
static Json::Map FieldsOf(const CreateTeamData& team) {
  return {{"name", team.name},
          {"avatar", ToJson(team.avatar)},
          {"type", static_cast<int>(team.type)},
          {"description", team.description},
          {"require_level", team.require_level}};
}

static Json::Map FieldsOf(int teamId, const CreateTeamData& team) {
  Json::Map fields = FieldsOf(team);
  fields.insert(fields.begin(), {"team_id", teamId});
  return fields;
}

APICreateTeam::APICreateTeam(const CreateTeamData& team) : TeamRequest("create", FieldsOf(team)) {}
APIEditTeam::APIEditTeam(int teamId, const CreateTeamData& team)
    : TeamRequest("edit", FieldsOf(teamId, team)) {}
APIJoinTeam::APIJoinTeam(int teamId, int teamToLeave)
    : TeamRequest("join", {{"team_id", teamId},
                           {"leave_team_id", teamToLeave},
                           {"level", DataManager::Get().common.TotalLevelsPlayed()}}) {}

void APITeamInfoResult::ReadPayload() {
  // Leaves before the base class reads anything, so the sort below runs only for a reply with a
  // list of members.
  if (!data.Find("member_info") || !data.Find("member_info")->IsList()) return;  // no team
  RecordReply::ReadPayload();
  // Level decides, then lives given: level 50 with 3 lives comes before level 50 with 1, and both
  // before level 40 with 9. Full ties keep the server's order.
  std::stable_sort(payload->member_info.begin(), payload->member_info.end(),
                   [](const auto& a, const auto& b) {
                     return std::tie(a.level, a.heart_point) > std::tie(b.level, b.heart_point);
                   });
}

}  // namespace Social
