/*
 * Fills the two kinds of row on a league's board: the head above each group of teams, and the team
 * itself. A head works out from its zone and the board's league where its teams will play next, so
 * currentLeague has to be set before Init. A team row keeps a copy of its score, from which it
 * derives the gift, the arrow for rising or falling, and the content of the reward bubble.
 */
#include "game/social/league/TeamLeagueItem.h"

#include <algorithm>
#include <stdexcept>

#include "engine/data/Log.h"
#include "game/core/text/I18nExtension.h"
#include "game/social/OthersText.h"
#include "game/social/league/LeagueRules.h"
#include "game/social/quest/UITeamQuest.h"
#include "game/social/team/TeamScreens.h"
#include "game/ui/resources/CommonResources.h"

namespace Social {

COMPONENT(ItemLeagueInfo);
COMPONENT(TeamLeagueItem);

static constexpr int kLowest = static_cast<int>(TeamLeagueType::WOODEN);
static constexpr int kHighest = static_cast<int>(TeamLeagueType::DIAMOND);

// What a zone means depends on the league. In a middle one, zones 0, 1 and 2 rise, stay and fall:
// league 3 gives 4, 3 and 2. The lowest has no falling zone, so all but zone 0 stay; the highest
// has no rising one, so zone 0 stays and the others fall.
int ItemLeagueInfo::CalculateLeagueId(int zone, int league) {
  if (league == kLowest) return zone == 0 ? league + 1 : league;
  if (league == kHighest) return zone == 0 ? league : league - 1;
  return zone == 0 ? league + 1 : zone == 2 ? league - 1 : league;
}

void ItemLeagueInfo::Init(int zone) {
  int next = std::clamp(CalculateLeagueId(zone, currentLeague), kLowest, kHighest);
  const char* status = next > currentLeague   ? "Social/league_up"
                       : next < currentLeague ? "Social/league_down"
                                              : "Social/league_retained";
  I18nExtension::SetTextI18n(txtLeagueStatus.Get(), status);
  I18nExtension::SetTextI18n(txtLeagueName.Get(), "Social/league_short_name_" + std::to_string(next));
  leagueIcon->SetSprite(CommonResources::GetTeamEmblemAtlasSprite("league_full_" + std::to_string(next)));
  imgHighlight->SetActive(zone == 0);
}

void TeamLeagueItem::OnCreate() {
  PersonRow::OnCreate();
  btnInfo->AddListener({this, [this] { TeamScreens::OpenTeam(GetTeamId(), true, false); }});
  btnReward->AddListener({this, &TeamLeagueItem::OnClickBtnReward});
}

void TeamLeagueItem::Init(const TeamLeagueScore& score, TeamLeagueType currentLeague) {
  teamScore_ = score;
  // What the board says of it serves until the team itself has arrived.
  btnInfo->node().SetActive(false);
  txtName->SetText(OthersText(score.name));
  teamBadgeItem->SetTeamBadge(score.avatar, static_cast<int>(currentLeague));
  // The info button is hidden before the team is asked for, so that an OnProfile that comes early
  // is not undone.
  ShowTeam(score.team_id);
  ShowPlace(score.rank);
  ShowScore(score.score);
  CheckShowReward(currentLeague);
}

void TeamLeagueItem::OnProfile() { btnInfo->node().SetActive(true); }

// A team without points gets neither gift nor arrow, whatever its rank.
void TeamLeagueItem::CheckShowReward(TeamLeagueType currentLeague) {
  int band = -1;
  const auto* rewards =
      teamScore_.score < 1 ? nullptr : LeagueRules::FindLeagueRewards(currentLeague, teamScore_.rank, band);
  rewardItems_ = rewards ? *rewards : std::vector<GameRewardItem>();
  btnReward->node().SetActive(rewards != nullptr);
  constexpr int kGifts = 3;
  // Bands from the fourth on share one picture: band 5 shows league_gift_3.
  if (rewards) imgReward->SetSprite("league_gift_" + std::to_string(std::min(band, kGifts)));
  imgStatus->node().SetActive(false);
  if (teamScore_.score < 1) return;
  // The arrow is already hidden here, so a rank that the league does not have leaves the row
  // without one and is logged, while the rest of the board goes on.
  try {
    LeagueRankingStatus status = LeagueRules::GetLeagueRankingStatus(currentLeague, teamScore_.rank);
    imgStatus->node().SetActive(status != LeagueRankingStatus::KEEP);
    // For KEEP the picture is set as well, but its node has just been switched off.
    imgStatus->SetSprite(status == LeagueRankingStatus::UP ? "rank_up" : "rank_down");
  } catch (const std::out_of_range& error) {
    Log::Error(std::string("team ") + std::to_string(teamScore_.team_id) +
               " on the league's board : " + error.what());
  }
}

void TeamLeagueItem::OnClickBtnReward() {
  if (UITeamQuest* popup = UITeamQuest::Instance()) popup->ShowRewardBubble(btnReward->node(), rewardItems_);
}

}  // namespace Social
