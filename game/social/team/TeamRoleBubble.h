#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "game/social/TeamRecords.h"
#include "game/ui/rewards/InfoBubble.h"

namespace Social {

// What the player may do with a member, beside the member's row.
class TeamRoleBubble : public InfoBubble {
 public:
  Ref<Node> imgBubble;
  Ref<Text> txtName;  // whose row it belongs to: it lies on another
  Ref<Button> btnTransfer, btnPromote, btnDemote, btnRemove;

  void OnCreate() override;
  // Stays away if there is nothing that may be done.
  void ShowFor(const TeamMemberData& me, const TeamMemberData& member, Vec3 place, const std::string& name);

  FIELDS(TeamRoleBubble, imgBubble, txtName, btnTransfer, btnPromote, btnDemote, btnRemove)

 protected:
  Node* Background() const override { return imgBubble.Get(); }
  Node* Tail() const override { return nullptr; }

 private:
  void OnClickBtnTransfer();
  void ChangeRole(TeamMemberRole role);
  void OnClickBtnRemove();

  TeamMemberData teamMemberData_;
  std::string memberName_;
};

}  // namespace Social
