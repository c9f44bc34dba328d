/*
 * Shows the player's present team beside the one they want to enter, and on yes asks the team
 * service to join the new one. The click itself doesn't close the popup: it waits for a leave or
 * join event that reports success, so a refused request leaves it open for another try.
 */
#include "game/social/team/UIChangeTeam.h"

#include "game/core/EventManager.h"
#include "game/social/APITeamManager.h"
#include "game/social/TeamQuestManager.h"

using Social::APITeamManager;
using Social::TeamQuestManager;

COMPONENT(UIChangeTeam);

void UIChangeTeam::SetData(const Team& myTeamInfoData, const Team& newTeamInfoData) {
  myTeamData_ = myTeamInfoData;
  newTeamData_ = newTeamInfoData;
  // Both pointers are read at once, so neither may be null.
  myTeam->ShowTeam(myTeamData_->team_info);
  newTeam->ShowTeam(newTeamData_->team_info);
}

void UIChangeTeam::InitEvents() {
  btnYes->AddListener({this, &UIChangeTeam::OnClickBtnYes});
  btnNo->AddListener({this, &UIChangeTeam::OnClickBtnClose});
  const auto& mine = APITeamManager::myTeamData;
  // The last member's warning goes before the one about team quest points. If neither case holds,
  // the text stays as it was.
  if (mine && mine->member_info.size() == 1)
    txtContent->SetTerm("Social/leave_team_content_last");
  else if (TeamQuestManager::HasPoints())
    txtContent->SetTerm("Social/txt_leave_team_on_team_quest");
  EventManager::Subscribe(this, &UIChangeTeam::OnLeft);
  EventManager::Subscribe(this, &UIChangeTeam::OnJoined);
}

void UIChangeTeam::OnClickBtnYes() {
  // No request to leave the old team is sent from here, just the one to join.
  APITeamManager::JoinTeam(newTeamData_->team_info.team_id, newTeamData_->team_info.type);
}

void UIChangeTeam::OnLeft(Social::OnLeaveTeamEvent event) {
  if (event.isSuccess) OnClickBtnClose();
}
// The game may have heard before that the old team is left.
void UIChangeTeam::OnJoined(Social::OnJoinTeamEvent event) {
  if (event.isSuccess) OnClickBtnClose();
}
