#pragma once

#include "game/core/events/TeamEvents.h"
#include "game/social/team/ModuleTabs.h"
#include "game/ui/widgets/FetchPanel.h"

namespace Social {

// The tabs of the team hub. Which there are depends on whether the player is in a team, and follows that at
// once.
class MenuBarController : public ModuleTabs {
 public:
  Ref<Node> notiRequests;
  Ref<FetchPanel> fetchPanel;

  void OnStart() override;
  void OnClickBtnChat() { Open(MenuTab::CHAT); }
  void OnClickBtnJoin() { Open(MenuTab::JOIN_TEAM); }
  void ShowRequests();  // whether there are some that the player may answer

  FIELDS(MenuBarController, notiRequests, fetchPanel)

 private:
  void FetchTeam();
  void ShowTabs(bool isInTeam);
  void EnterTeam();
  void LoadTeam(int triesLeft);
  void LoseTeam();

  void OnCreateTeam(OnCreateTeamEvent event);
  void OnJoinTeam(OnJoinTeamEvent event);
  void OnLeaveTeam(OnLeaveTeamEvent event);
  void OnRemoveMe(OnRemoveMeEvent) { LoseTeam(); }
  void OnMyTeam(OnGetMyTeamEvent event);
  void OnRequests(OnGetListMemberRequestEvent) { ShowRequests(); }

  bool hasTabs_ = false;    // it is known whether the player is in a team
  bool isInTeam_ = false;   // as the tabs are
  bool isLoading_ = false;  // the team has just let the player in, and what it is has not arrived
};

// Those of its introduction, for who may not join yet.
class IntroductionMenuBar : public ModuleTabs {
 public:
  void OnStart() override { Open(MenuTab::INTRODUCTION); }
};

}  // namespace Social
