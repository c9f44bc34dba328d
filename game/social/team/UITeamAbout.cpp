/*
 * Shows a team with its members and the one button that fits: join, ask to join, or take the
 * request back. OnStart takes the team from the service and picks the button, for which a team
 * that isn't public needs the player's own requests first. The clicks check whether the player can
 * enter and then call the service, or UIChangeTeam if another team must be left. A successful join
 * or leave event closes the popup, whichever popup caused it.
 */
#include "game/social/team/UITeamAbout.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableSocial.h"
#include "game/social/APITeamManager.h"
#include "game/social/SocialManager.h"
#include "game/social/UserResourceManager.h"
#include "game/social/team/MemberItem.h"
#include "game/social/team/UIChangeTeam.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Popups.h"

namespace Social {

COMPONENT(UITeamAbout);

void UITeamAbout::OnStart() {
  UIPopup::OnStart();
  btnJoin->AddListener({this, &UITeamAbout::OnClickBtnJoin});
  btnRequestToJoin->AddListener({this, &UITeamAbout::OnClickBtnRequestToJoin});
  btnCancel->AddListener({this, &UITeamAbout::OnClickBtnCancelRequest});
  EventManager::Subscribe(this, &UITeamAbout::OnJoined);
  EventManager::Subscribe(this, &UITeamAbout::OnLeft);
  // An empty reference equals none of the buttons, so this hides the three until it is known which
  // one fits.
  ShowButton(nullptr);
  // Keeps a hold on this record, so that the popup stays with its team if the service points to
  // another one later.
  teamInfoData_ = APITeamManager::teamInfoData;
  if (!teamInfoData_) return;
  teamDetailsPanel->Init(teamInfoData_->team_info);
  std::vector<int> ids;
  for (const TeamMemberData& member : teamInfoData_->member_info) ids.push_back(member.player_id);
  // The rows below don't wait for this reply.
  UserResourceManager::FetchListMemberIds(ids);
  scrollView->Init(static_cast<int>(ids.size()), this, &UITeamAbout::OnGetItemByIndex);
  // HideAllButtons has to be called before OnStart to have an effect, as the flag is read just
  // here.
  if (!showAllButtons_) return;
  // A public team takes players at once, so earlier requests don't matter.
  if (teamInfoData_->team_info.type == TeamType::Public) return ShowButton(btnJoin);
  // Asking twice does no harm, if it cannot be known.
  Action<> show{this, &UITeamAbout::CheckShowCancelRequestButton};
  // One action serves success and failure. After a failure the button is chosen from the requests
  // known so far.
  APITeamManager::GetListRequestMe(show, show);
}

Node* UITeamAbout::OnGetItemByIndex(int index) {
  auto* row = scrollView->NewRow<MemberItem>("member_item");
  // The view counts from 0, the number given to the row from 1: index 0 becomes 1.
  row->Init(teamInfoData_->member_info[static_cast<size_t>(index)], index + 1);
  return &row->node();
}

void UITeamAbout::ShowButton(const Ref<Button>& button) {
  for (const Ref<Button>& each : {btnJoin, btnRequestToJoin, btnCancel})
    each->node().SetActive(each == button);
}

void UITeamAbout::CheckShowCancelRequestButton() {
  int team = teamInfoData_->team_info.team_id;
  // The count becomes a bool, so one request or more gives true and none gives false.
  bool hasAsked = std::ranges::count(APITeamManager::listRequestMe, team, &TeamData::team_id);
  ShowButton(hasAsked ? btnCancel : btnRequestToJoin);
}

// Needs a team, as teamInfoData_ is read without a check. The buttons that lead here stay hidden
// if OnStart found none.
bool UITeamAbout::CanEnter() const {
  if (!GameUtils::HasInternet()) return UIUtils::NoInternetConnection(), false;
  // The first reason that holds is the one told: a player with too few levels hears of those, even
  // if the team is full too. Full starts at the limit itself, so with a limit of 30 a team of 29
  // has room and one of 30 has not.
  const char* why = !SocialManager::IsEnoughTotalLevels() ? "Social/create_team_press_next_error"
                    : teamInfoData_->team_info.member >= SocialManager::TableConfigs->maxMember
                        ? "Social/join_team_error_team_full"
                        : nullptr;
  if (why) SocialManager::ShowErrorNotice(why);
  return !why;
}

void UITeamAbout::OnClickBtnJoin() {
  if (!CanEnter()) return;
  // It may be this one by now, if an answer was lost.
  const auto& mine = APITeamManager::myTeamData;
  // A player in team 7 who looks at team 7 changes nothing and goes straight to JoinTeam; one in
  // team 9 is asked first.
  bool isChange = mine && mine->team_info.team_id != teamInfoData_->team_info.team_id;
  // Nobody is asked to leave a team for one that doesn't let them in.
  if (isChange && teamInfoData_->team_info.require_level > DataManager::Get().common.TotalLevelsPlayed())
    return SocialManager::ShowErrorNotice("Social/create_team_press_next_error");
  // This popup stays open beneath the question. If the answer is yes and it works, the same events
  // close both.
  if (isChange)
    return Popups::Open<UIChangeTeam>(
        [this](UIChangeTeam& popup) { popup.SetData(APITeamManager::myTeamData, teamInfoData_); });
  APITeamManager::JoinTeam(teamInfoData_->team_info.team_id, teamInfoData_->team_info.type);
}

void UITeamAbout::OnClickBtnRequestToJoin() {
  if (!CanEnter()) return;
  // Unlike the join button, this one offers no change of teams: who has a team must leave it
  // first.
  if (SocialManager::IsJoinTeam())
    return SocialManager::ShowErrorNotice("Social/request_join_team_error_already_in_team");
  APITeamManager::JoinTeam(teamInfoData_->team_info.team_id, teamInfoData_->team_info.type);
}

void UITeamAbout::OnClickBtnCancelRequest() {
  // The button changes in the callback and not on the click, so until the reply the player still
  // sees that the request stands.
  APITeamManager::GetCancelRequestMe(teamInfoData_->team_info.team_id,
                                     {this, [this] { ShowButton(btnRequestToJoin); }});
}

void UITeamAbout::OnJoined(OnJoinTeamEvent event) {
  if (event.isSuccess) OnClickBtnClose();
}

void UITeamAbout::OnLeft(OnLeaveTeamEvent event) {
  if (event.isSuccess) OnClickBtnClose();
}

}  // namespace Social
