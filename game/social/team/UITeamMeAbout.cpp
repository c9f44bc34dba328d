/*
 * Shows the player's own team, with an edit button for its leader and a leave button that opens a
 * second popup to confirm. That one picks its warning, sends the request and waits. Both listen
 * for the same leave event, so a success closes the two of them and a failure leaves both open.
 */
#include "game/social/team/UITeamMeAbout.h"

#include "game/core/EventManager.h"
#include "game/social/APITeamManager.h"
#include "game/social/SocialManager.h"
#include "game/social/TeamQuestManager.h"
#include "game/social/team/TeamScreens.h"
#include "game/ui/popups/Popups.h"

namespace Social {

COMPONENT(UITeamMeAbout);
COMPONENT(UILeaveTeam);

void UITeamMeAbout::InitUI(const std::shared_ptr<TeamInfoData>& data) {
  teamInfoData_ = data;
  // Hidden before the null check, so that no team also means no edit button.
  btnEdit->node().SetActive(false);
  if (!data) return;
  teamDetailsPanel->Init(data->team_info);
  const TeamMemberData* me = SocialManager::GetMeData(data->member_info);
  // The player may not be among the members, and then me is null and the button stays hidden.
  btnEdit->node().SetActive(me && me->player_id == data->team_info.leader_id);
}

void UITeamMeAbout::InitEvents() {
  btnLeave->AddListener({this, &UITeamMeAbout::OnClickBtnLeave});
  btnEdit->AddListener({this, &UITeamMeAbout::OnClickBtnEdit});
  EventManager::Subscribe(this, &UITeamMeAbout::OnLeft);
}

void UITeamMeAbout::OnClickBtnEdit() {
  TeamScreens::EditMyTeam();
  OnClickBtnClose();
}

void UITeamMeAbout::OnClickBtnLeave() {
  // InitUI may have been given no team, and then there is none to leave.
  if (!teamInfoData_) return;
  Popups::Open<UILeaveTeam>(
      [this](UILeaveTeam& popup) { popup.SetTeamIdToLeave(teamInfoData_->team_info.team_id); });
}

void UITeamMeAbout::OnLeft(OnLeaveTeamEvent event) {
  if (event.isSuccess) OnClickBtnClose();
}

void UILeaveTeam::InitEvents() {
  btnYes->AddListener({this, &UILeaveTeam::OnClickBtnYes});
  btnNo->AddListener({this, &UILeaveTeam::OnClickBtnClose});
  const auto& team = APITeamManager::myTeamData;
  // The first match wins: a sole member gets the warning for the last one, even with quest points
  // to lose. With no team known, the choice falls to the points alone.
  txtContent->SetTerm(team && team->member_info.size() == 1 ? "Social/leave_team_content_last"
                      : TeamQuestManager::HasPoints()       ? "Social/txt_leave_team_on_team_quest"
                                                            : "Social/leave_team_content_normal");
  EventManager::Subscribe(this, &UILeaveTeam::OnLeft);
}

// The id comes from SetTeamIdToLeave, which must be called before yes can be tapped; until then it
// is 0.
void UILeaveTeam::OnClickBtnYes() { APITeamManager::LeaveTeam(teamId_); }

void UILeaveTeam::OnLeft(OnLeaveTeamEvent event) {
  if (event.isSuccess) OnClickBtnClose();
}

}  // namespace Social
