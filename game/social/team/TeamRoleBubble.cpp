/*
 * Offers what the player may do with another member and sends the choice on. ShowFor checks the
 * rights, copies the member and the name, picks the buttons, then sizes and places the bubble. The
 * button handlers work on those copies, so they don't depend on what becomes of the caller's
 * record.
 */
#include "game/social/team/TeamRoleBubble.h"

#include "game/social/APITeamManager.h"
#include "game/social/team/UITransferLeadership.h"
#include "game/ui/popups/Popups.h"

namespace Social {

COMPONENT(TeamRoleBubble);

void TeamRoleBubble::OnCreate() {
  btnTransfer->AddListener({this, &TeamRoleBubble::OnClickBtnTransfer});
  btnPromote->AddListener({this, [this] { ChangeRole(TeamMemberRole::EDITOR); }});
  btnDemote->AddListener({this, [this] { ChangeRole(TeamMemberRole::MEMBER); }});
  btnRemove->AddListener({this, &TeamRoleBubble::OnClickBtnRemove});
}

// The leader may do something with everybody else, a deputy only with plain members.
static bool MayChange(const TeamMemberData& me, const TeamMemberData& member) {
  // Nobody may change themselves or the leader, whatever their own role.
  if (me.player_id == member.player_id || member.role == TeamMemberRole::OWNER) return false;
  return me.role == TeamMemberRole::OWNER ||
         (me.role == TeamMemberRole::EDITOR && member.role == TeamMemberRole::MEMBER);
}

void TeamRoleBubble::ShowFor(const TeamMemberData& me, const TeamMemberData& member, Vec3 place,
                             const std::string& name) {
  if (!MayChange(me, member)) return;
  teamMemberData_ = member;
  memberName_ = name;
  txtName->SetText(name);
  node().SetActive(true);
  bool isLeader = me.role == TeamMemberRole::OWNER, isDeputy = member.role == TeamMemberRole::EDITOR;
  // Only a deputy can become the leader.
  btnTransfer->node().SetActive(isLeader && isDeputy);
  btnPromote->node().SetActive(isLeader && !isDeputy);
  btnDemote->node().SetActive(isLeader && isDeputy);
  FitBackground();
  constexpr float kRowHeight = 60, kEdges = 40 + kRowHeight;  // with the name
  // Remove is in each count, as whoever gets this far may remove: with transfer and demote it
  // makes 3, with promote 2, and for a deputy it is the only one. At 100 + 60 for each button the
  // heights are 280, 220 and 160.
  int buttons = isLeader ? isDeputy ? 3 : 2 : 1;
  imgBubble->SetSize({imgBubble->Size().x, kEdges + kRowHeight * static_cast<float>(buttons)});
  PlaceAt(place);
  // Below the member's row, or above it: a second tap there is not to hit a button.
  constexpr float kHalfRow = 64;
  Vec3 row = node().LocalPosition();
  // Half a row plus half the scaled bubble: a height of 280 at scale 1 gives 64 + 140 = 204. A row
  // at y = 100 then puts the bubble at -104, and one at -100 puts it at 104.
  float away = kHalfRow + imgBubble->Size().y * node().Scale().y / 2;
  node().SetLocalPosition({row.x, row.y > 0 ? row.y - away : row.y + away, 0});
  SetAutoHide(2, {});
}

void TeamRoleBubble::OnClickBtnTransfer() {
  Hide();
  Popups::Open<UITransferLeadership>(
      [this](UITransferLeadership& popup) { popup.SetData(teamMemberData_, memberName_); });
}

void TeamRoleBubble::ChangeRole(TeamMemberRole role) {
  Hide();
  APITeamManager::ChangeRole(teamMemberData_.team_id, teamMemberData_.player_id, role);
}

void TeamRoleBubble::OnClickBtnRemove() {
  Hide();
  APITeamManager::KickMember(teamMemberData_.team_id, teamMemberData_.player_id);
}

}  // namespace Social
