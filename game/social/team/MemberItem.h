#pragma once

#include "engine/canvas/Button.h"
#include "game/social/PersonRow.h"

namespace Social {

class MyTeamModule;

// A member of a team.
class MemberItem : public PersonRow {
 public:
  Ref<Node> imgLeader, imgDeputy;
  Ref<Text> txtLevel, txtHelp;
  OptionalRef<Text> txtLastSeen;
  OptionalRef<Node> imgNotiOnline, bubblePos;
  OptionalRef<Button> btnChangeRole;

  void OnCreate() override;
  // The module is the list's, if it is the player's own team; there a tap shows what may be done with the
  // member.
  void Init(const TeamMemberData& data, int rank, MyTeamModule* parent = nullptr);

  FIELDS(MemberItem, imgLeader, imgDeputy, txtLevel, txtHelp, txtLastSeen, imgNotiOnline, bubblePos,
         btnChangeRole)

 private:
  void OnClickChangeRole();
  void ShowPresence();

  TeamMemberData teamMemberData_;
  Ref<MyTeamModule> controller_;
};

}  // namespace Social
