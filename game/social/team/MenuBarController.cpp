#include "game/social/team/MenuBarController.h"

#include "engine/time/Tween.h"
#include "game/core/EventManager.h"
#include "game/social/APITeamManager.h"
#include "game/social/APITeamQuestManager.h"
#include "game/social/SocialManager.h"
#include "game/social/TeamQuestManager.h"
#include "game/ui/UIUtils.h"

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
  EventManager::Subscribe(this, &MenuBarController::OnMyTeam);
  // It may only not have arrived when the map asked for it.
  if (!isInTeam) APITeamManager::GetMyTeam();
}

void MenuBarController::ShowTabs(bool isInTeam) {
  isInTeam_ = isInTeam;
  for (MenuTab tab : {MenuTab::CREATE_TEAM, MenuTab::JOIN_TEAM, MenuTab::CHAT, MenuTab::MY_TEAM}) {
    bool isShown = isInTeam == (tab == MenuTab::CHAT || tab == MenuTab::MY_TEAM);
    ShowTab(tab, isShown);
    if (!isShown) DestroyModule(tab);
  }
}

void MenuBarController::EnterTeam() {
  ShowTabs(true);
  isLoading_ = true;
  LoadTeam(3);
}

static constexpr const char* kIndicator = "my_team";

void MenuBarController::LoadTeam(int triesLeft) {
  if (!isLoading_) return;
  UIUtils::ShowLoadIndicator(5, {}, kIndicator);
  APITeamManager::GetMyTeam(
      {}, {this, [=, this] {
             constexpr float kPause = 2;
             if (triesLeft > 1) {
               Tween::Delay(this, kPause, {this, [=, this] { LoadTeam(triesLeft - 1); }}).UseRealTime();
             } else if (isLoading_) {
               UIUtils::HideLoadIndicator(kIndicator);
               SocialManager::ShowErrorNotice("Social/get_team_info_failed");
               LoseTeam();
             }
           }});
}

// Whatever the server says of it goes: the answer to a join may have been lost, and so may the news that the
// player was removed.
void MenuBarController::OnMyTeam(OnGetMyTeamEvent) {
  bool isInTeam = SocialManager::IsJoinTeam();
  if (!isInTeam) {
    if (isInTeam_ && !isLoading_) LoseTeam();
    return;
  }
  if (isInTeam_ && !isLoading_) return;
  if (isLoading_) UIUtils::HideLoadIndicator(kIndicator);
  isLoading_ = false;
  ShowTabs(true);
  OnClickBtnChat();
}

void MenuBarController::LoseTeam() {
  isLoading_ = false;
  ShowTabs(false);
  APITeamManager::ResetMyTeamData();
  OnClickBtnJoin();
}

void MenuBarController::OnCreateTeam(OnCreateTeamEvent event) {
  if (!event.isSuccess) return SocialManager::ShowErrorNotice("Social/create_team_error");
  EnterTeam();
  TeamQuestManager::AddDummyScore();
}

void MenuBarController::OnJoinTeam(OnJoinTeamEvent event) {
  if (!event.isSuccess) return;
  if (event.teamType == TeamType::Private)
    return SocialManager::ShowErrorNotice("Social/request_join_team_success");
  EnterTeam();
  APITeamQuestManager::RefreshTeamQuestEventData();
  TeamQuestManager::AddDummyScore();
}

void MenuBarController::OnLeaveTeam(OnLeaveTeamEvent event) {
  event.isSuccess ? LoseTeam() : SocialManager::ShowErrorNotice("Social/leave_team_error");
}

}  // namespace Social
