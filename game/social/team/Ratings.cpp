/*
 * Fills the boards of the best teams and players, each with a global and a local list. Select
 * shows one list and calls Load the first time; the answer comes as an event, whose handler calls
 * OnLoaded, and that runs the subclass's Fill or clears the way for a new request. Fill reads the
 * static lists of APITeamManager, turns positions into ranks and marks the player's own row. Both
 * subclasses call the base OnCreate, without which the tabs would have no listeners.
 */
#include "game/social/team/Ratings.h"

#include <algorithm>
#include <tuple>

#include "game/core/EventManager.h"
#include "game/core/text/I18nManager.h"
#include "game/data/DataLoginUtils.h"
#include "game/social/APITeamManager.h"
#include "game/social/TeamResourceManager.h"
#include "game/social/UserResourceManager.h"
#include "game/social/team/TeamItem.h"
#include "game/social/team/TeamScreens.h"
#include "game/social/team/UITeamSearch.h"
#include "game/ui/popups/Popups.h"

namespace Social {

COMPONENT(MemberItemRating);
COMPONENT(TopTeamController);
COMPONENT(TopPlayerController);
COMPONENT(RatingsModule);

void MemberItemRating::OnCreate() {
  PersonRow::OnCreate();
  // teamId_ is read on the tap, so a row that is filled anew opens the team it shows now. The
  // false keeps a failed request silent.
  btnInfo->AddListener({this, [this] { TeamScreens::OpenTeam(teamId_, false); }});
}

void MemberItemRating::InitUI(const TopMemberData& data, int rank) {
  teamId_ = data.team_id;
  ShowPlayer(data.user_id);
  ShowPlace(rank);
  txtLevel->SetText(std::to_string(data.level));
  txtHelp->SetText(std::to_string(data.heart_point));
  // Id 0 means no team. All three nodes are switched either way, as the row may have shown
  // somebody else before.
  bool hasTeam = data.team_id != 0;
  for (const Ref<Node>& each : {helpInfo, Ref<Node>(&team->node()), Ref<Node>(&btnInfo->node())})
    each->SetActive(hasTeam);
  team->ShowTeam(TeamData());  // the row may have shown another, and this one may not be here yet
  if (hasTeam) team->ShowTeam(data.team_id);
}

// --- a board and its two lists

void RatingsBoard::OnCreate() {
  globalTab->button->AddListener({this, [this] { Select(true); }});
  localTab->button->AddListener({this, [this] { Select(false); }});
}

// The country look-up answers in English.
static std::string Translated(const std::string& country) {
  // "France" is looked up as "Country/France"; without such a term the name stays as it came.
  std::string term = "Country/" + country;
  I18nManager& texts = I18nManager::Instance();
  return texts.CheckTermExist(term) ? texts.GetTextI18n(term) : country;
}

// Goes back to the global list each time, but isAsked_ is kept, so a list that has loaded is not
// asked for again.
void RatingsBoard::OnEnable() {
  std::string country = Translated(DataLoginUtils::PlayerCountry());
  for (const Ref<Text>& label : {txtCountry, txtCountryDis}) label->SetText(country);
  Select(true);
}

// The fetch panel speaks for the list in view, so a change of side hides it, while a retry keeps
// it until the answer. The flag is set before Load, so looking again during a request sends no
// second one.
void RatingsBoard::Select(bool isGlobal) {
  if (std::exchange(isGlobal_, isGlobal) != isGlobal) fetchPanel->Hide();
  globalTab->Show(isGlobal);
  localTab->Show(!isGlobal);
  scrollViewGlobal->node().SetActive(isGlobal);
  scrollViewLocal->node().SetActive(!isGlobal);
  if (std::exchange(isAsked_[isGlobal], true)) return;
  Load(isGlobal);
}

// The answer may be for the list out of view. It still fills that list or clears its flag, but
// leaves the panel alone.
void RatingsBoard::OnLoaded(bool isGlobal, bool isSuccess) {
  if (isSuccess && isGlobal == isGlobal_) fetchPanel->Hide();
  if (isSuccess) return Fill(isGlobal ? *scrollViewGlobal : *scrollViewLocal, isGlobal);
  isAsked_[isGlobal] = false;  // the next look asks again
  if (isGlobal == isGlobal_) fetchPanel->Show({this, [=, this] { Select(isGlobal); }});
}

// --- teams

void TopTeamController::OnCreate() {
  RatingsBoard::OnCreate();
  btnSearch->AddListener([] { Popups::Open<TeamSearch::UITeamSearch>(); });
  EventManager::Subscribe(this, &TopTeamController::OnGlobal);
  EventManager::Subscribe(this, &TopTeamController::OnLocal);
}

void TopTeamController::Load(bool isGlobal) {
  std::string country = DataLoginUtils::PlayerCountry();
  isGlobal ? APITeamManager::GetTopTeamGlobal(country) : APITeamManager::GetTopTeamLocal(country);
}

void TopTeamController::Fill(BoardList& list, bool isGlobal) {
  const auto& teams = isGlobal ? APITeamManager::listTopTeamGlobal : APITeamManager::listTopTeamLocal;
  // The lambda holds its own copy of the teams, so a row filled later doesn't depend on the
  // manager's list. Index 0 gets place 1.
  list.SetRows<TeamItemRating>(
      "team_item_rating", std::vector<int>(teams.size()),
      [teams](TeamItemRating& row, int index) { row.InitUI(teams[static_cast<size_t>(index)], index + 1); });
  const auto& mine = APITeamManager::myTeamData;
  // Gives the row counted from 0, or -1 if the player has no team or it is not in this list.
  auto own = mine ? std::ranges::find(teams, mine->team_info.team_id, &TeamData::team_id) : teams.end();
  list.SetMine(own == teams.end() ? -1 : static_cast<int>(own - teams.begin()));
}

// --- players

void TopPlayerController::OnCreate() {
  RatingsBoard::OnCreate();
  EventManager::Subscribe(this, &TopPlayerController::OnGlobal);
  EventManager::Subscribe(this, &TopPlayerController::OnLocal);
}

void TopPlayerController::Load(bool isGlobal) {
  std::string country = DataLoginUtils::PlayerCountry();
  isGlobal ? APITeamManager::GetTopPlayerGlobal(country) : APITeamManager::GetTopPlayerLocal(country);
}

void TopPlayerController::Fill(BoardList& list, bool isGlobal) {
  // A copy, because the sort must not reorder the manager's list. Level decides, then hearts:
  // level 50 with 3 comes before level 50 with 1, and both before level 49 with 9. Full ties keep
  // the order in which they came.
  auto players = isGlobal ? APITeamManager::listTopPlayerGlobal : APITeamManager::listTopPlayerLocal;
  std::stable_sort(players.begin(), players.end(), [](const auto& a, const auto& b) {
    return std::tie(a.level, a.heart_point) > std::tie(b.level, b.heart_point);
  });
  // Built after the sort, so that a position in users is also the number of the row, which SetMine
  // needs below.
  std::vector<int> users, teams;
  for (const TopMemberData& player : players) {
    users.push_back(player.user_id);
    teams.push_back(player.team_id);
  }
  UserResourceManager::FetchListMemberIds(users);
  TeamResourceManager::FetchListTeamIds(teams);
  list.SetRows<MemberItemRating>("member_item_rating", std::vector<int>(players.size()),
                                 [players](MemberItemRating& row, int index) {
                                   row.InitUI(players[static_cast<size_t>(index)], index + 1);
                                 });
  auto me = std::ranges::find(users, DataLoginUtils::SyncUserId());
  list.SetMine(me == users.end() ? -1 : static_cast<int>(me - users.begin()));
}

// --- both

void RatingsModule::OnCreate() {
  topTeamTab->button->AddListener({this, [this] { Select(true); }});
  topPlayerTab->button->AddListener({this, [this] { Select(false); }});
}

void RatingsModule::Select(bool isTeams) {
  topTeamTab->Show(isTeams);
  topPlayerTab->Show(!isTeams);
  topTeamPanel->SetActive(isTeams);
  topPlayerPanel->SetActive(!isTeams);
}

}  // namespace Social
