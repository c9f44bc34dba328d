/*
 * Keeps one cache of team records for the whole program and reaches it through static methods. Ids
 * given to a fetch go to the cache, which is built with SendRequest as its way to the server; the
 * reply comes back to it as an Answer or a Fail. Its second callback fires OnTeamDataLoadedEvent.
 */
#include "game/social/TeamResourceManager.h"

#include "game/core/EventManager.h"
#include "game/core/events/TeamEvents.h"
#include "game/server/requests/APIHandler.h"
#include "game/social/RecordCache.h"
#include "game/social/TeamRequests.h"

namespace Social {

// Declared ahead because the cache takes it as an argument, while its body needs the cache.
static void SendRequest(const std::vector<int>& ids);
static RecordCache<TeamData> teams{SendRequest, [] { EventManager::Fire(OnTeamDataLoadedEvent{}); }};

static void SendRequest(const std::vector<int>& ids) {
  APIHandler::Instance().Send(
      APIGetTeamInfoList(ids),
      [](const RecordReply<TeamInfoListData>& reply) {
        if (!reply.IsSucessRequest()) return teams.Fail();
        // A good reply without a payload is answered with an empty map, not treated as a failure.
        teams.Answer(reply.payload ? reply.payload->team_list : std::map<int, TeamData>());
      },
      {.onFailed = [](int64_t, const std::string&) { teams.Fail(); }});
}

void TeamResourceManager::FetchListTeamIds(const std::vector<int>& ids) { teams.Fetch(ids); }
const std::map<int, TeamData>& TeamResourceManager::GetDictTeamData() { return teams.records; }
const TeamData* TeamResourceManager::Find(int id) { return teams.Find(id); }

void TeamResourceManager::AddToDictTeamData(const std::vector<TeamData>& data) {
  for (const TeamData& team : data) teams.Add(team.team_id, team);
}

void TeamResourceManager::ForceUpdateTeamData(int teamId, const TeamData& newData) {
  auto known = teams.records.find(teamId);
  // Overwrites in place; an unknown id is left out, and no event is fired here.
  if (known != teams.records.end()) known->second = newData;
}

}  // namespace Social
