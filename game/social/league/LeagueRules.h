#pragma once

#include <vector>

#include "engine/object/Action.h"
#include "game/data/tables/TableSocial.h"

namespace Social {

struct MyTeamScore;

enum class LeagueRankingStatus { UP, KEEP, DOWN };

// What a team's rank at the end of a quest event means: the league it plays in next, and a reward.
class LeagueRules {
 public:
  static const LeagueConfig* GetLeagueConfigByLeagueType(TeamLeagueType league);  // none if it has no row
  // Throws std::out_of_range for a rank that the league does not have.
  static LeagueRankingStatus GetLeagueRankingStatus(TeamLeagueType league, int teamRank);
  // None without a reward; the index is that of the rank's band, or -1.
  static const std::vector<GameRewardItem>* FindLeagueRewards(TeamLeagueType league, int rank,
                                                              int& rewardIndex);
  static int GetLeagueIdByRankingStatus(const MyTeamScore& teamScore);
  static bool HasUserGetTop3(int eventId);  // of the team's members, with points
  static Action<> CanAutoPopupLeagueEnd();
};

}  // namespace Social
