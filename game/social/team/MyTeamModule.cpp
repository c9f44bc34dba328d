/*
 * Shows the player's own team with its members, and opens the screens and the bubble through which
 * it is managed. SetUI is the full refresh: it takes the team from APITeamManager into
 * myTeamData_, from which the list and the role checks read. A change of role redraws only the
 * rows and the request button, and an edit asks the server for the team again.
 */
#include "game/social/team/MyTeamModule.h"

#include "game/core/EventManager.h"
#include "game/data/tables/TableSocial.h"
#include "game/social/APITeamManager.h"
#include "game/social/OthersText.h"
#include "game/social/SocialManager.h"
#include "game/social/UISocial.h"
#include "game/social/UserResourceManager.h"
#include "game/social/team/MemberItem.h"
#include "game/social/team/TeamScreens.h"
#include "game/social/team/UIMemberRequest.h"
#include "game/ui/popups/Popups.h"

namespace Social {

COMPONENT(MyTeamModule);

void MyTeamModule::OnStart() {
  btnInfo->AddListener(&TeamScreens::OpenMyTeam);
  btnEditTeam->AddListener({this, &MyTeamModule::OnClickBtnEditTeam});
  btnMemberRequest->AddListener({this, &MyTeamModule::OnClickBtnMemberRequest});
  // The bubble gets its place once, at the tap, so it is hidden as soon as the rows begin to move.
  scrollView->onBeginDrag.Add({this, &MyTeamModule::HideChangeRoleBubble});
  // The chat asks for the team anew when somebody has come, gone or helped; rows follow profiles by
  // themselves.
  EventManager::Subscribe(this, &MyTeamModule::OnGetMyTeam);
  EventManager::Subscribe(this, &MyTeamModule::OnEdited);
  EventManager::Subscribe(this, &MyTeamModule::OnRole);
  EventManager::Subscribe(this, &MyTeamModule::OnOnline);
  EventManager::Subscribe(this, &MyTeamModule::OnRequests);
  // Draws the team that is already held. If there is none, SetUI does nothing and the first
  // drawing comes with OnGetMyTeam.
  SetUI();
}

void MyTeamModule::SetUI() {
  if (!APITeamManager::myTeamData) return;
  myTeamData_ = APITeamManager::myTeamData;
  const TeamData& team = myTeamData_->team_info;
  teamBadgeItem->SetTeamBadge(team);
  txtTeamName->SetText(OthersText(team.name));
  txtMember->SetText(std::to_string(team.member) + "/" +
                     std::to_string(SocialManager::TableConfigs->maxMember));
  // The members' profiles are asked for together, before the rows that show them are set.
  std::vector<int> ids;
  for (const TeamMemberData& member : myTeamData_->member_info) ids.push_back(member.player_id);
  UserResourceManager::FetchListMemberIds(ids);
  InitOrRefreshScrollView();
  CheckEnableBtnMemberRequest();
}

void MyTeamModule::InitOrRefreshScrollView() {
  if (!myTeamData_) return;
  const auto& members = myTeamData_->member_info;
  const TeamMemberData* me = SocialManager::GetMeData(members);
  // A member's place is the position in member_info, with no sorting here: index 0 gets place 1.
  // The callback reads myTeamData_ through this, so a row that is filled later shows the team held
  // by then.
  scrollView->SetRows<MemberItem>(
      "member_item", std::vector<int>(members.size()), [this](MemberItem& row, int index) {
        row.Init(myTeamData_->member_info[static_cast<size_t>(index)], index + 1, this);
      });
  // GetMeData's pointer has to point into this same vector for the subtraction to give the index:
  // the third member gives 2. Without the player in the list it is -1.
  scrollView->SetMine(me ? static_cast<int>(me - members.data()) : -1);
}

// Relies on the order of TeamMemberRole, in which a higher role passes the check for a lower one.
// It is false without a team, or if the player is not among the members.
bool MyTeamModule::IsRole(TeamMemberRole atLeast) const {
  const TeamMemberData* me = myTeamData_ ? SocialManager::GetMeData(myTeamData_->member_info) : nullptr;
  return me && me->role >= atLeast;
}

void MyTeamModule::CheckEnableBtnMemberRequest() {
  btnMemberRequest->node().SetActive(myTeamData_ && SocialManager::CanLetIn(*myTeamData_));
  CheckMemberRequestNoti();
}

void MyTeamModule::CheckMemberRequestNoti() {
  notiMemberRequest->SetActive(!APITeamManager::listMemberRequest.empty());
  // The hub's menu bar has a mark of its own for requests, which is brought in step here while the
  // hub exists.
  if (UISocial::Instance()) UISocial::Instance()->menuBar->ShowRequests();
}

// --- roles

void MyTeamModule::HideChangeRoleBubble() { teamRoleBubble->Hide(); }

void MyTeamModule::ShowRoles(const TeamMemberData& member, Vec3 place, const std::string& name) {
  // Hidden before the check, so that no bubble for another member stays if the player isn't found
  // in the team.
  HideChangeRoleBubble();
  if (const TeamMemberData* me = myTeamData_ ? SocialManager::GetMeData(myTeamData_->member_info) : nullptr)
    teamRoleBubble->ShowFor(*me, member, place, name);
}

// --- buttons and news

void MyTeamModule::OnClickBtnEditTeam() {
  // The same button serves everybody: an owner gets to the editing, others only see the team.
  IsRole(TeamMemberRole::OWNER) ? TeamScreens::EditMyTeam() : TeamScreens::OpenMyTeam();
}

void MyTeamModule::OnClickBtnMemberRequest() {
  Popups::Open<UIMemberRequest>([this](UIMemberRequest& popup) {
    popup.myTeamModule = this;
    // Opening the requests is one thing, answering them another: the popup is told whether the
    // player's role is at least EDITOR.
    popup.canHandleMember = IsRole(TeamMemberRole::EDITOR);
  });
}

void MyTeamModule::OnGetMyTeam(OnGetMyTeamEvent event) {
  if (event.isSuccess) SetUI();
}

void MyTeamModule::OnEdited(OnEditTeamEvent event) {
  // Nothing is redrawn yet; that happens in OnGetMyTeam when the new data arrives.
  if (event.isSuccess) APITeamManager::GetMyTeam();
}

void MyTeamModule::OnRole(OnChangRoleEvent event) {
  if (!event.isSuccess) return;
  // The player's own role may be the one that changed, so the request button is checked along with
  // the rows.
  InitOrRefreshScrollView();
  CheckEnableBtnMemberRequest();
}

}  // namespace Social
