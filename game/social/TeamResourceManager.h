#pragma once

#include <map>
#include <vector>

#include "game/social/TeamRecords.h"

namespace Social {

// Teams by their ids, for lists that are told only those. Works as UserResourceManager does; its event is
// OnTeamDataLoadedEvent.
class TeamResourceManager {
 public:
  static void FetchListTeamIds(const std::vector<int>& ids);
  static const std::map<int, TeamData>& GetDictTeamData();
  static const TeamData* Find(int id);

  static void AddToDictTeamData(const std::vector<TeamData>& teams);     // those that are not known yet
  static void ForceUpdateTeamData(int teamId, const TeamData& newData);  // only one that is known
};

}  // namespace Social
