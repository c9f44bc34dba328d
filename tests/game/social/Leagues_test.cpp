/*
 * Checks the league board on screen and the rules behind it. The first test feeds a made-up
 * leaderboard from BoardOf to the board and looks at how its rows are grouped and what sticks to
 * the edge while it scrolls. The second needs no board: it asks LeagueRules which ranks move a
 * team up or down and which reward band a rank falls in.
 */
#include <gtest/gtest.h>

#include <stdexcept>

#include "engine/canvas/ScreenFile.h"
#include "game/social/TeamQuestRecords.h"
#include "game/social/league/LeagueController.h"
#include "game/social/league/LeagueRules.h"
#include "tests/game/Player.h"

using namespace Social;

// Ranks double as team ids, so mine names both the player's team and its place. Scores fall from
// 99 with the rank, which keeps the two in agreement.
static LeagueData BoardOf(TeamLeagueType league, int teams, int mine) {
  LeagueData data;
  data.leaderboard.emplace();
  for (int rank = 1; rank <= teams; ++rank) {
    TeamLeagueScore team;
    team.team_id = rank;
    team.rank = rank;
    team.score = 100 - rank;
    data.leaderboard->push_back(team);
  }
  data.team_score.emplace();
  data.team_score->league = static_cast<int>(league);
  data.team_score->team_id = mine;
  return data;
}

TEST(Leagues, EachPartOfTheBoardHasItsHead) {
  OnMap([] {
    Node* screen =
        ScreenFile::Create("Prefabs/UI/SocialUI/LeagueModule", &PopupManager::Instance().uiCanvas->node());
    auto& tab = Present(screen->GetComponent<LeagueController>());
    tab.SetShowingReward();  // it asks nobody then
    auto& board = *tab.scrollViewTeamLeague;
    struct {
      TeamLeagueType league;
      // The sizes of a case add up to the twelve teams on the board, as 3 + 5 + 4 do for GOLDEN.
      std::vector<int> sizes;
    } cases[] = {{TeamLeagueType::GOLDEN, {3, 5, 4}},
                 {TeamLeagueType::WOODEN, {5, 7}},
                 {TeamLeagueType::DIAMOND, {5, 7}}};
    for (const auto& [league, sizes] : cases) {
      board.InitUI(BoardOf(league, 12, 9));
      Driver::Wait(0.2);
      EXPECT_EQ(board.GroupSizes(), sizes);
      // Team 9 has rank 9, which is index 8 counted from 0.
      EXPECT_TRUE(board.ItemRow(8));  // the player's own
    }
    // Out of sight it stands at the edge.
    board.MoveToIndex(0);
    Driver::Wait(0.2);
    EXPECT_TRUE(Driver::IsShown("sticky_team_league_item"));
    // An index far past the twelve rows must be accepted.
    board.MoveToIndex(100);
    Driver::Wait(0.2);
    EXPECT_FALSE(Driver::IsShown("sticky_team_league_item"));
    EXPECT_TRUE(Driver::IsShown("sticky_league_head"));
  });
}

TEST(Leagues, RanksDecideWhereATeamPlaysNext) {
  OnMap([] {
    using enum LeagueRankingStatus;
    struct {
      TeamLeagueType league;
      int rank;
      LeagueRankingStatus status;
    } cases[] = {{TeamLeagueType::SILVER, 3, UP},    {TeamLeagueType::SILVER, 4, KEEP},
                 {TeamLeagueType::SILVER, 8, KEEP},  {TeamLeagueType::SILVER, 12, DOWN},
                 {TeamLeagueType::WOODEN, 5, UP},    {TeamLeagueType::WOODEN, 40, KEEP},
                 {TeamLeagueType::DIAMOND, 5, KEEP}, {TeamLeagueType::DIAMOND, 40, DOWN}};
    for (const auto& [league, rank, status] : cases)
      EXPECT_EQ(LeagueRules::GetLeagueRankingStatus(league, rank), status)
          << static_cast<int>(league) << " " << rank;
    // WOODEN and DIAMOND take even rank 40, but RUBY has no rank 13 and throws.
    EXPECT_THROW(LeagueRules::GetLeagueRankingStatus(TeamLeagueType::RUBY, 13), std::out_of_range);
    int band = 0;
    EXPECT_TRUE(LeagueRules::FindLeagueRewards(TeamLeagueType::GOLDEN, 8, band));
    EXPECT_EQ(band, 3);
    // A failed search overwrites band with -1, so the 3 found before doesn't linger.
    EXPECT_FALSE(LeagueRules::FindLeagueRewards(TeamLeagueType::GOLDEN, 13, band));
    EXPECT_EQ(band, -1);
  });
}
