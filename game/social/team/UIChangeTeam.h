/*
 * Declares the popup that holds both teams from SetData until the player answers and a leave or
 * join event closes it.
 */
#pragma once

#include <memory>

#include "engine/canvas/Text.h"
#include "game/core/events/TeamEvents.h"
#include "game/social/PersonRow.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// Asks whether to leave one team for another.
class UIChangeTeam : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIChangeTeam;
  using Team = std::shared_ptr<Social::TeamInfoData>;

  Ref<Button> btnYes, btnNo;
  Ref<Text> txtContent;
  Ref<PersonRow> myTeam, newTeam;

  void SetData(const Team& myTeamInfoData, const Team& newTeamInfoData);
  void InitEvents() override;

  FIELDS(UIChangeTeam, btnYes, btnNo, txtContent, myTeam, newTeam)

 private:
  void OnClickBtnYes();
  void OnLeft(Social::OnLeaveTeamEvent event);
  void OnJoined(Social::OnJoinTeamEvent event);

  // Shared with the caller. The new team is read again on yes, so SetData must have run before the
  // button can be used.
  Team myTeamData_, newTeamData_;
};
