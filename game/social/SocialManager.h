#pragma once

#include <memory>

struct TableSocial;

namespace Social {

// The rules of teams. The player is in none yet.
class SocialManager {
 public:
  static inline std::shared_ptr<const TableSocial> TableConfigs;

  static void SetTotalLevelsPlayed() {}
  static void CheckGetMyTeamDataAtStart() {}
  static void CheckGetMyTeamDataOnMap() {}
  static void CheckResetListTeamData() {}
  static void CheckRefreshMyTeam() {}
  static bool IsJoinTeam() { return false; }
};

}  // namespace Social
