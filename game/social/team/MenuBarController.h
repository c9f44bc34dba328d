#pragma once

#include "game/core/events/TeamEvents.h"
#include "game/social/team/ModuleTabs.h"

namespace Social {

// The tabs of the team hub. Which there are depends on whether the player is in a team, and follows that at
// once.
class MenuBarController : public ModuleTabs {
 public:
  void OnStart() override;
  void OnClickBtnChat() { Open(MenuTab::CHAT); }
  void OnClickBtnJoin() { Open(MenuTab::JOIN_TEAM); }

 private:
  void ShowTabs(bool isInTeam);
  void EnterTeam();
  void LoseTeam();

  void OnCreateTeam(OnCreateTeamEvent event);
  void OnJoinTeam(OnJoinTeamEvent event);
  void OnLeaveTeam(OnLeaveTeamEvent event);
  void OnRemoveMe(OnRemoveMeEvent) { LoseTeam(); }
};

// Those of its introduction, for who may not join yet.
class IntroductionMenuBar : public ModuleTabs {
 public:
  void OnStart() override { Open(MenuTab::INTRODUCTION); }
};

}  // namespace Social
