/*
 * Runs the league tab: it fetches the board of the current event, shows it or a panel in its
 * place, and claims the league reward when an event has ended. Load, OnChange and ShowReward all
 * lead to Init, which picks the panel and passes a filled board to ScrollViewLeague::InitUI. That
 * sorts the teams into zones and remembers the player's row, where ShowReward later lets the
 * rewards start. UILeagueInfo is a separate panel that lists the leagues and marks the player's
 * own.
 */
#include "game/social/league/LeagueController.h"

#include <algorithm>

#include "engine/canvas/ScreenFile.h"
#include "engine/object/World.h"
#include "game/core/EventManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/GameUtils.h"
#include "game/social/APITeamManager.h"
#include "game/social/APITeamQuestManager.h"
#include "game/social/SocialManager.h"
#include "game/social/TeamQuestManager.h"
#include "game/social/TeamResourceManager.h"
#include "game/social/league/LeagueRules.h"
#include "game/social/league/TeamLeagueItem.h"
#include "game/social/quest/UITeamQuest.h"
#include "game/ui/UIUtils.h"
#include "game/ui/messages/ItemInfor.h"
#include "game/ui/resources/CommonResources.h"
#include "game/ui/rewards/Rewards.h"

namespace Social {

COMPONENT(ScrollViewLeague);
COMPONENT(LeagueController);
COMPONENT(LeagueInfoItem);
COMPONENT(UILeagueInfo);

// --- the board

// The zone that begins at a place of the board, or -1. Shared ranks may leave a team in the zone before.
static int ZoneAt(const LeagueConfig& row, int place, int rank) {
  // The place counts from 0 and the rank from 1. Past maxTeams no further zone begins.
  if (rank > row.maxTeams && place > 0) return -1;
  bool isLowest = row.league == TeamLeagueType::WOODEN, isHighest = row.league == TeamLeagueType::DIAMOND;
  // In the highest league the first zone takes teamsRetained places instead of teamsUp. In a
  // middle league with teamsUp 10 and teamsRetained 30, first is 10 and second is 40, so without
  // shared ranks the zones begin at places 0, 10 and 40.
  int first = isHighest ? row.teamsRetained : row.teamsUp, second = first + row.teamsRetained;
  if (rank <= first) return place == 0 ? 0 : -1;
  // The lowest and the highest league have two zones, so whatever comes after the first belongs to
  // the second.
  if (isLowest || isHighest || rank <= second) return place == first ? 1 : -1;
  return place == second ? 2 : -1;
}

void ScrollViewLeague::InitUI(const LeagueData& leagueData) {
  // A copy, because the zones are written into it and the rows go on reading it later.
  std::vector<TeamLeagueScore> board = leagueData.leaderboard.value_or(std::vector<TeamLeagueScore>());
  // Must be present; LeagueController::Init checks this before it calls.
  const MyTeamScore& mine = *leagueData.team_score;
  auto league = static_cast<TeamLeagueType>(mine.league);
  const LeagueConfig* row = LeagueRules::GetLeagueConfigByLeagueType(league);
  std::vector<int> teams;
  for (int place = 0, zone = 0; place < static_cast<int>(board.size()); ++place) {
    TeamLeagueScore& team = board[static_cast<size_t>(place)];
    // Carries the zone on from team to team, since ZoneAt gives -1 between two beginnings: 0, -1,
    // -1, 1 becomes 0, 0, 0, 1. A league without a config row puts the whole board into zone 0.
    zone = std::max(zone, row ? ZoneAt(*row, place, team.rank) : 0);
    team.group_id = zone;
    teams.push_back(team.team_id);
  }
  // Set before the heads are given their Init, so that they know the league by then.
  for (ItemLeagueInfo* head : content->GetInChildren<ItemLeagueInfo>()) head->currentLeague = mine.league;
  SetHeads("league_head", &ItemLeagueInfo::Init);
  std::vector<int> zones;
  for (const TeamLeagueScore& team : board) zones.push_back(team.group_id);
  // Entry i of zones belongs to team i of the board, so the index finds the team. The board is
  // captured by value, as it would otherwise be gone when a row is made after this call.
  SetRows<TeamLeagueItem>("team_league_item", zones, [board, league](TeamLeagueItem& item, int index) {
    item.Init(board[static_cast<size_t>(index)], league);
  });
  TeamResourceManager::FetchListTeamIds(teams);
  auto own = std::ranges::find(teams, mine.team_id);
  // -1 when the player's team is not on the board.
  mine_ = own == teams.end() ? -1 : static_cast<int>(own - teams.begin());
  SetMine(mine_);
  MoveToMine();
}

// Null when the player's row has no node at the moment; ShowReward then falls back to the tab.
Node* ScrollViewLeague::GetRewardTransform() const {
  Node* row = ItemRow(mine_);
  TeamLeagueItem* item = row ? row->GetComponent<TeamLeagueItem>() : nullptr;
  return item ? item->GetRewardTransform() : nullptr;
}

// --- the tab

void LeagueController::OnStart() {
  btnReload->AddListener({this, &LeagueController::OnClickBtnReload});
  EventManager::Subscribe(this, &LeagueController::OnChange);
  // ShowReward supplies the board itself, and loading would put that of the current event in its
  // place.
  if (isShowingReward_) return;
  // No panel matches null, so the three stay hidden until an answer comes.
  Show(nullptr, false);
  Load();
}

void LeagueController::Show(const Ref<Node>& panel, bool isLeagueShown) {
  for (const Ref<Node>& each : {errorPanel, emptyPanel, Ref<Node>(&scrollViewTeamLeague->node())})
    each->SetActive(each == panel);
  leagueInfo->SetActive(isLeagueShown);
}

static constexpr const char* kIndicator = "league";

void LeagueController::Load() {
  Action<> showMissing{this, [this] { Show(errorPanel, false); }};
  UIUtils::ShowLoadIndicator(5, showMissing, kIndicator);  // the board may still come after that
  // Kept for the answer, so that the data is looked up under the event that was asked for even if
  // another has begun meanwhile.
  int event = TeamQuestManager::GetCurrentEventId();
  APITeamQuestManager::GetTeamLeagueData(
      event,
      {this,
       [=, this] {
         UIUtils::HideLoadIndicator(kIndicator);
         Init(APITeamQuestManager::GetDictLeagueData(event));
       }},
      [showMissing] {
        UIUtils::HideLoadIndicator(kIndicator);
        showMissing();
      },
      true);
}

void LeagueController::OnChange(OnLeagueLeaderboardChangeEvent) {
  // A change to the current event must not replace the board that a reward is shown for.
  if (!isShowingReward_) Init(APITeamQuestManager::GetDictLeagueData(TeamQuestManager::GetCurrentEventId()));
}

void LeagueController::OnClickBtnReload() {
  GameUtils::HasInternet() ? Load() : SocialManager::ShowErrorNotice("no_internet");
}

void LeagueController::Init(const LeagueData* leagueData) {
  if (!leagueData) return Show(errorPanel, false);
  // Without a score there is no league to name, so the league's line is hidden as well.
  if (!leagueData->team_score) return Show(emptyPanel, false);
  if (!leagueData->leaderboard) return Show(errorPanel, false);
  std::string league = std::to_string(leagueData->team_score->league);
  I18nExtension::SetTextI18n(txtLeagueName.Get(), "Social/league_full_name_" + league);
  imgLeagueIcon->SetSprite(CommonResources::GetTeamEmblemAtlasSprite("league_full_" + league));
  // Here the league is known and its name and icon are set, so they stay visible with the empty
  // panel.
  if (leagueData->leaderboard->empty()) return Show(emptyPanel, true);
  Show(&scrollViewTeamLeague->node(), true);
  scrollViewTeamLeague->InitUI(*leagueData);
}

// --- the end of an event

void LeagueController::ShowReward(int eventId, const std::vector<GameRewardItem>& rewards,
                                  bool showLeagueReward, const LeagueData& leagueData) {
  Init(&leagueData);
  if (!showLeagueReward) {
    // The event is claimed even when there is no league reward, and the status does not wait for
    // the answer.
    APITeamQuestManager::SetClaimEventReward(eventId);
    return ShowStatus(eventId, leagueData);
  }
  // Without an owner: the rewards are due even if the popup is closed before the answer.
  APITeamQuestManager::SetClaimEventReward(eventId, [=, tab = Ref<LeagueController>(this)] {
    MyTeamLeaderboard::NoteRewardMe(eventId);
    // With nothing to hand out the status follows at once; otherwise it waits until the player has
    // claimed.
    if (rewards.empty()) {
      if (tab) tab->ShowStatus(eventId, leagueData);
      return;
    }
    const MyTeamScore* score = leagueData.team_score ? &*leagueData.team_score : nullptr;
    AnalyticData analytic{
        {"team_quest_event_id", std::to_string(eventId)},
        {"team_score", std::to_string(score ? score->score : -1)},
        {"team_league", std::to_string(score ? LeagueRules::GetLeagueIdByRankingStatus(*score) : -1)},
        {"detail", "claim league reward team quest end"}};
    GameAnalytics::TrackEvent("ClaimRewardLeagueTeamQuestEnd", analytic);
    // The rewards start from the player's row, or else from the tab. If the tab is gone, look.from
    // keeps its default.
    Node* gift = tab ? tab->scrollViewTeamLeague->GetRewardTransform() : nullptr;
    if (!gift && tab) gift = &tab->node();
    RewardLook look{.headerText1 = I18nExtension::GetTextI18n("Social/txt_league_up_title"),
                    .headerText2 = I18nExtension::GetTextI18n("Social/content_claim_league_reward")};
    if (gift) look.from = gift->WorldPosition();
    // Captures by value again, since it runs after this callback has returned.
    look.onClaim = [=] {
      if (tab) tab->ShowStatus(eventId, leagueData);
    };
    Rewards::Claim(rewards, analytic, {}, look);
  });
}

void LeagueController::ShowStatus(int eventId, const LeagueData& leagueData) {
  UITeamQuest* popup = UITeamQuest::Instance();
  // The panel hangs under the root of the quest popup; if there is no popup or no panel, nothing
  // is shown.
  Node* panel = popup ? ScreenFile::Create("Prefabs/UI/SocialUI/LeagueStatus", popup->root.Get()) : nullptr;
  if (panel) Present(panel->GetComponent<UILeagueStatus>()).Init(leagueData, eventId);
}

// --- all leagues

void LeagueInfoItem::Init(int league, bool isMine) {
  imgLeagueIcon->SetSprite(CommonResources::GetTeamEmblemAtlasSprite("league_" + std::to_string(league)));
  I18nExtension::SetTextI18n(txtLeagueName.Get(), "Social/league_short_name_" + std::to_string(league));
  constexpr float kMineScale = 1.2f;
  // Set for both cases, because UILeagueInfo keeps its items and the player's league may differ at
  // the next opening.
  imgLeagueIcon->node().SetScale(isMine ? kMineScale : 1);
  imgHighlight->SetActive(isMine);
  flareFx->SetActive(isMine);
  yourTeam->SetActive(isMine);
  // The highest league has none after it to point to.
  imgArrow->SetActive(league != static_cast<int>(TeamLeagueType::DIAMOND));
}

void UILeagueInfo::OnCreate() {
  btnContinue->AddListener({this, [this] { node().SetActive(false); }});
}

void UILeagueInfo::OnEnable() {
  const auto& mine = APITeamManager::myTeamData;
  for (int league = 0; league <= static_cast<int>(TeamLeagueType::DIAMOND); ++league) {
    // Items are made at the first opening, when the size grows in step with the league: 0 at
    // league 0, 1 at league 1. Later the size is above each league's number, and the items are
    // used again.
    if (static_cast<int>(items_.size()) == league)
      items_.push_back(World::Instantiate(leagueInfoItem.Get(), parent.Get()));
    LeagueInfoItem& item = *items_[static_cast<size_t>(league)];
    item.node().SetActive(true);
    // Without a team no league is marked.
    item.Init(league, mine && mine->team_info.league == league);
  }
  float delay = 0;
  for (EventHT::ItemInfor* row : node().GetInChildren<EventHT::ItemInfor>()) {
    // Hidden first, so that the animation starts afresh at each opening. The delays run 0, 1, 2
    // and so on, which brings the rows in one after another.
    row->Hide();
    row->ShowAnim(delay++);
  }
}

}  // namespace Social
