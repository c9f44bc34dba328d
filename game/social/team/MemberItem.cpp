/*
 * Draws a member's row: PersonRow shows the player and the place, and this class adds level, help
 * points, role and presence. Init keeps a copy of the member's data, which a tap on the role
 * button hands to the module that the row was given.
 */
#include "game/social/team/MemberItem.h"

#include "game/core/text/I18nExtension.h"
#include "game/social/SocialManager.h"
#include "game/social/team/MyTeamModule.h"

namespace Social {

COMPONENT(MemberItem);

void MemberItem::OnCreate() {
  PersonRow::OnCreate();
  if (btnChangeRole) btnChangeRole->AddListener({this, &MemberItem::OnClickChangeRole});
}

void MemberItem::Init(const TeamMemberData& data, int rank, MyTeamModule* parent) {
  teamMemberData_ = data;
  controller_ = parent;
  ShowPlayer(data.player_id);
  ShowPlace(rank);
  txtLevel->SetText(std::to_string(data.level));
  txtHelp->SetText(std::to_string(data.heart_point));
  imgLeader->SetActive(data.role == TeamMemberRole::OWNER);
  imgDeputy->SetActive(data.role == TeamMemberRole::EDITOR);
  ShowPresence();
}

void MemberItem::ShowPresence() {
  // The player's own row is always shown as online, whatever the data says.
  bool isHere = isMe() || teamMemberData_.is_online == 1;
  if (imgNotiOnline) imgNotiOnline->SetActive(isHere);
  if (!txtLastSeen) return;
  if (isHere)
    I18nExtension::SetTextI18n(txtLastSeen.Get(), "Social/txt_online_status_me");
  else
    SocialManager::SetLastOnlineStatus(teamMemberData_.last_online, txtLastSeen.Get());
}

void MemberItem::OnClickChangeRole() {
  // Rows that were given no module ignore the tap.
  if (controller_ && bubblePos)
    controller_->ShowRoles(teamMemberData_, bubblePos->WorldPosition(), txtName ? txtName->Shown() : "");
}

}  // namespace Social
