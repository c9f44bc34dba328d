#include "game/social/team/UIChangeTeam.h"

#include "game/core/EventManager.h"
#include "game/social/APITeamManager.h"

using Social::APITeamManager;

COMPONENT(UIChangeTeam);

void UIChangeTeam::SetData(const Team& myTeamInfoData, const Team& newTeamInfoData) {
  myTeamData = myTeamInfoData;
  newTeamData = newTeamInfoData;
  myTeam->ShowTeam(myTeamData->team_info);
  newTeam->ShowTeam(newTeamData->team_info);
}

void UIChangeTeam::InitEvents() {
  btnYes->AddListener({this, &UIChangeTeam::OnClickBtnYes});
  btnNo->AddListener({this, &UIChangeTeam::OnClickBtnClose});
  EventManager::Subscribe(this, &UIChangeTeam::OnLeft);
}

void UIChangeTeam::OnClickBtnYes() {
  // Without an owner: by then this popup has closed.
  APITeamManager::LeaveTeam(myTeamData->team_info.team_id, [team = newTeamData->team_info] {
    APITeamManager::JoinTeam(team.team_id, team.type);
  });
}

void UIChangeTeam::OnLeft(Social::OnLeaveTeamEvent event) {
  if (event.isSuccess) OnClickBtnClose();
}
