/*
 * Asks for confirmation, then has the team service make the chosen member the owner. SetData
 * supplies the member and the text, and the role event closes the popup or tells of the refusal.
 */
#include "game/social/team/UITransferLeadership.h"

#include "game/core/EventManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/social/APITeamManager.h"
#include "game/social/OthersText.h"
#include "game/social/SocialManager.h"

namespace Social {

COMPONENT(UITransferLeadership);

void UITransferLeadership::SetData(const TeamMemberData& data, const std::string& member_name) {
  // A copy, so the popup doesn't depend on the member list staying as it is.
  teamMemberData_ = data;
  const auto& mine = APITeamManager::myTeamData;
  // Without a team the name is left blank rather than read through a null pointer.
  I18nExtension::SetTextI18n(
      txtContent.Get(), "Social/transfer_leadership_content",
      {{"NAME", member_name}, {"TEAM_NAME", mine ? OthersText(mine->team_info.name) : ""}});
}

void UITransferLeadership::InitEvents() {
  btnYes->AddListener({this, &UITransferLeadership::OnClickBtnYes});
  btnNo->AddListener({this, &UITransferLeadership::OnClickBtnClose});
  EventManager::Subscribe(this, &UITransferLeadership::OnChanged);
}

void UITransferLeadership::OnClickBtnYes() {
  // Removed from the team meanwhile.
  if (!APITeamManager::myTeamData) return SocialManager::ShowErrorNotice("Social/change_role_failed");
  // The popup stays open until OnChanged hears the result, so a refusal leaves the player free to
  // try again.
  APITeamManager::ChangeRole(teamMemberData_.team_id, teamMemberData_.player_id, TeamMemberRole::OWNER);
}

void UITransferLeadership::OnChanged(OnChangRoleEvent event) {
  event.isSuccess ? OnClickBtnClose() : SocialManager::ShowRefusal("Social/change_role_failed");
}

}  // namespace Social
