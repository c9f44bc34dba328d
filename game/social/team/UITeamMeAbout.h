#pragma once

#include <memory>

#include "game/core/events/TeamEvents.h"
#include "game/social/team/TeamDetailsPanel.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace Social {

// What there is to know of the player's own team, and the way out of it.
class UITeamMeAbout : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UITeamMeAbout;

  Ref<Button> btnLeave, btnEdit;
  Ref<TeamDetailsPanel> teamDetailsPanel;

  void InitUI(const std::shared_ptr<TeamInfoData>& data);
  void InitEvents() override;

  FIELDS(UITeamMeAbout, btnLeave, btnEdit, teamDetailsPanel)

 private:
  void OnClickBtnEdit();
  void OnClickBtnLeave();
  void OnLeft(OnLeaveTeamEvent event);

  std::shared_ptr<TeamInfoData> teamInfoData_;
};

// Asks before a player leaves the team.
class UILeaveTeam : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UILeaveTeam;

  Ref<Button> btnYes, btnNo;
  Ref<Text> txtContent;

  void SetTeamIdToLeave(int team_id) { teamId_ = team_id; }
  void InitEvents() override;

  FIELDS(UILeaveTeam, btnYes, btnNo, txtContent)

 private:
  void OnClickBtnYes();
  void OnLeft(OnLeaveTeamEvent event);

  int teamId_ = 0;
};

}  // namespace Social
