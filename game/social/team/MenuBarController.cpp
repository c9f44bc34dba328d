#include "game/social/team/MenuBarController.h"

#include "engine/canvas/ScreenFile.h"
#include "game/core/EventManager.h"
#include "game/core/UIUtils.h"
#include "game/social/APITeamManager.h"
#include "game/social/APITeamQuestManager.h"
#include "game/social/SocialManager.h"
#include "game/social/TeamQuestManager.h"

namespace Social {

COMPONENT(MenuBarController);
COMPONENT(IntroductionMenuBar);

void MenuBarController::OnStart() {
  bool isInTeam = SocialManager::IsJoinTeam();
  ShowTabs(isInTeam);
  Open(isInTeam ? MenuTab::CHAT : MenuTab::JOIN_TEAM);
  EventManager::Subscribe(this, &MenuBarController::OnCreateTeam);
  EventManager::Subscribe(this, &MenuBarController::OnJoinTeam);
  EventManager::Subscribe(this, &MenuBarController::OnLeaveTeam);
  EventManager::Subscribe(this, &MenuBarController::OnRemoveMe);
}

void MenuBarController::ShowTabs(bool isInTeam) {
  for (MenuTab tab : {MenuTab::CREATE_TEAM, MenuTab::JOIN_TEAM}) ShowTab(tab, !isInTeam);
  for (MenuTab tab : {MenuTab::CHAT, MenuTab::MY_TEAM}) ShowTab(tab, isInTeam);
}

void MenuBarController::EnterTeam() {
  DestroyModule(MenuTab::JOIN_TEAM);
  DestroyModule(MenuTab::CREATE_TEAM);
  ShowTabs(true);
  APITeamManager::GetMyTeam({this, &MenuBarController::OnClickBtnChat});
}

void MenuBarController::LoseTeam() {
  ShowTabs(false);
  DestroyModule(MenuTab::MY_TEAM);
  DestroyModule(MenuTab::CHAT);
  APITeamManager::ResetMyTeamData();
  OnClickBtnJoin();
}

void MenuBarController::OnCreateTeam(OnCreateTeamEvent event) {
  UIUtils::HideLoadIndicator();
  if (!event.isSuccess) return SocialManager::ShowErrorNotice("Social/create_team_error");
  EnterTeam();
  TeamQuestManager::AddDummyScore();
}

void MenuBarController::OnJoinTeam(OnJoinTeamEvent event) {
  UIUtils::HideLoadIndicator();
  if (!event.isSuccess) return;
  if (event.teamType == TeamType::Private)
    return SocialManager::ShowErrorNotice("Social/request_join_team_success");
  EnterTeam();
  APITeamQuestManager::RefreshTeamQuestEventData();
  TeamQuestManager::AddDummyScore();
}

void MenuBarController::OnLeaveTeam(OnLeaveTeamEvent event) {
  UIUtils::HideLoadIndicator();
  event.isSuccess ? LoseTeam() : SocialManager::ShowErrorNotice("Social/leave_team_error");
}

}  // namespace Social
