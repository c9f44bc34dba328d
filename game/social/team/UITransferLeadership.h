/*
 * Declares the popup that keeps the chosen member between SetData and the click on yes.
 */
#pragma once

#include "engine/canvas/Text.h"
#include "game/core/events/TeamEvents.h"
#include "game/social/TeamRecords.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace Social {

// Asks the leader whether a deputy shall lead from now on.
class UITransferLeadership : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UITransferLeadership;

  Ref<Button> btnYes, btnNo;
  Ref<Text> txtContent;

  // Has to be called before yes can be tapped, as that reads the team and the player from the data
  // kept here.
  void SetData(const TeamMemberData& data, const std::string& member_name);
  void InitEvents() override;

  FIELDS(UITransferLeadership, btnYes, btnNo, txtContent)

 private:
  void OnClickBtnYes();
  void OnChanged(OnChangRoleEvent event);

  // Whose role changes, with the team's id.
  TeamMemberData teamMemberData_;
};

}  // namespace Social
