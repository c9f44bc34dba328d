/*
 * Turns a team's league and rank into what follows from them, by way of the league's row in the
 * social tables: rise, stay or fall, and the reward of the rank's band. On arrival on the map it
 * also decides whether the end of an event has to be shown. The answer is an empty action, or one
 * that pays a noted reward or opens the quest popup on the ended board.
 */
#include "game/social/league/LeagueRules.h"

#include <algorithm>
#include <stdexcept>

#include "game/data/DataLoginUtils.h"
#include "game/events/leaderboard/boards/RankBand.h"
#include "game/map/AutoPopup.h"
#include "game/social/APITeamQuestManager.h"
#include "game/social/SocialManager.h"
#include "game/social/league/LeagueController.h"
#include "game/social/quest/UITeamQuest.h"
#include "game/ui/popups/Popups.h"

namespace Social {

const LeagueConfig* LeagueRules::GetLeagueConfigByLeagueType(TeamLeagueType league) {
  const auto& rows = SocialManager::TableConfigs->leagueConfigs;
  auto row = std::ranges::find(rows, league, &LeagueConfig::league);
  return row == rows.end() ? nullptr : &*row;
}

// With teamsUp 5, teamsRetained 10 and maxTeams 20, a middle league gives UP for rank 5, KEEP for
// 15, DOWN for 16, and throws for 21. The highest league cannot rise and the lowest cannot fall,
// so both return before maxTeams is looked at.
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
  // The index is the distance from the first band, so FindBand has to point into rewardsByRank
  // itself: the third band gives 2.
  rewardIndex = static_cast<int>(band - row->rewardsByRank.data());
  return &band->rewards;
}

int LeagueRules::GetLeagueIdByRankingStatus(const MyTeamScore& teamScore) {
  // Each comparison counts as 1 or 0: league 3 becomes 4 with UP, 2 with DOWN, and stays 3
  // otherwise. The result is not clamped here; UILeagueStatus does that.
  return teamScore.league + (teamScore.result == "UP") - (teamScore.result == "DOWN");
}

bool LeagueRules::HasUserGetTop3(int eventId) {
  const auto* scores = APITeamQuestManager::GetDictMemberScores(eventId);
  if (!scores) return false;
  auto me = std::ranges::find(*scores, DataLoginUtils::SyncUserId(), &MemberScoreData::user_id);
  // The position in the list serves as the place, so this relies on the scores being in order of
  // rank.
  return me != scores->end() && me->score > 0 && me - scores->begin() < 3;
}

// Asked when the player arrives on the map: an event is over, and its rewards wait, also for who has left the
// team since.
Action<> LeagueRules::CanAutoPopupLeagueEnd() {
  // A reward already noted goes first, ahead of the checks on level and team data, since it needs
  // no more than the saved rank.
  if (MyTeamLeaderboard::HasRewardMe()) return [] { MyTeamLeaderboard::ClaimRewardMe(); };
  if (!SocialManager::IsUnlock() || !SocialManager::IsEnoughTotalLevels()) return {};
  int eventId = APITeamQuestManager::HasRewardEventId();
  const LeagueData* board = APITeamQuestManager::GetDictLeagueData(eventId);
  const auto* members = APITeamQuestManager::GetDictMemberScores(eventId);
  if (!board || !board->team_score || !board->leaderboard || !members) return {};
  auto me = std::ranges::find(*members, DataLoginUtils::SyncUserId(), &MemberScoreData::user_id);
  auto team = std::ranges::find(*board->leaderboard, board->team_score->team_id, &TeamLeagueScore::team_id);
  if (me == members->end() || team == board->leaderboard->end()) return {};
  int band = -1;
  const auto* rewards =
      FindLeagueRewards(static_cast<TeamLeagueType>(board->team_score->league), team->rank, band);
  // The action runs after this method has returned, so it takes copies of the score, rewards and
  // board rather than the pointers found above.
  return [=, score = me->score, won = rewards ? *rewards : std::vector<GameRewardItem>(), ended = *board] {
    Popups::Open<UITeamQuest>([&](UITeamQuest& popup) {
      popup.menuTab = MenuTab::WORLD_LEADERBOARD;
      popup.ClickTab(popup.menuTab);
      for (LeagueController* tab : popup.league->GetInChildren<LeagueController>()) {
        tab->SetShowingReward();
        tab->ShowReward(eventId, won, score > 0, ended);
      }
    });
  };
}
MAP_ARRIVAL(AutoPopup::LeagueEnd, LeagueRules::CanAutoPopupLeagueEnd);

}  // namespace Social
