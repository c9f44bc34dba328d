#include "game/social/league/LeagueRules.h"

#include <algorithm>
#include <stdexcept>

#include "game/events/leaderboard/boards/RankBand.h"
#include "game/server/account/DataLoginUtils.h"
#include "game/social/APITeamQuestManager.h"
#include "game/social/SocialManager.h"

namespace Social {

const LeagueConfig* LeagueRules::GetLeagueConfigByLeagueType(TeamLeagueType league) {
  const auto& rows = SocialManager::TableConfigs->leagueConfigs;
  auto row = std::ranges::find(rows, league, &LeagueConfig::league);
  return row == rows.end() ? nullptr : &*row;
}

LeagueRankingStatus LeagueRules::GetLeagueRankingStatus(TeamLeagueType league, int teamRank) {
  const LeagueConfig* row = GetLeagueConfigByLeagueType(league);
  if (!row) throw std::out_of_range("League config not found");
  using enum LeagueRankingStatus;
  if (league == TeamLeagueType::DIAMOND) return teamRank <= row->teamsRetained ? KEEP : DOWN;
  if (teamRank <= row->teamsUp) return UP;
  if (league == TeamLeagueType::WOODEN || teamRank <= row->teamsUp + row->teamsRetained) return KEEP;
  if (teamRank <= row->maxTeams) return DOWN;
  throw std::out_of_range("Invalid rank provided.");
}

const std::vector<GameRewardItem>* LeagueRules::FindLeagueRewards(TeamLeagueType league, int rank,
                                                                  int& rewardIndex) {
  rewardIndex = -1;
  const LeagueConfig* row = GetLeagueConfigByLeagueType(league);
  if (!row) return nullptr;
  const RewardByRank* band = FindBand(row->rewardsByRank, rank);
  if (!band) return nullptr;
  rewardIndex = static_cast<int>(band - row->rewardsByRank.data());
  return &band->rewards;
}

int LeagueRules::GetLeagueIdByRankingStatus(const MyTeamScore& teamScore) {
  return teamScore.league + (teamScore.result == "UP") - (teamScore.result == "DOWN");
}

bool LeagueRules::HasUserGetTop3(int eventId) {
  const auto* scores = APITeamQuestManager::GetDictMemberScores(eventId);
  if (!scores) return false;
  auto me = std::ranges::find(*scores, DataLoginUtils::SyncUserId(), &MemberScoreData::user_id);
  return me != scores->end() && me->score > 0 && me - scores->begin() < 3;
}

}  // namespace Social
