/*
 * Holds the player's own team for its tab and follows changes by events. The handlers with bodies
 * here ignore what the event carries and redo one part of the view, the scroll view or the check
 * for member requests, instead of patching single rows.
 */
#pragma once

#include <memory>

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "game/core/events/ServerEvents.h"
#include "game/core/events/TeamEvents.h"
#include "game/core/events/TeamScoreEvents.h"
#include "game/social/emblem/TeamBadgeItem.h"
#include "game/social/team/TeamRoleBubble.h"
#include "game/ui/widgets/BoardList.h"

namespace Social {

// The tab with the player's own team and all its members.
class MyTeamModule : public Component {
 public:
  Ref<TeamBadgeItem> teamBadgeItem;
  Ref<Text> txtTeamName, txtMember;
  Ref<BoardList> scrollView;
  Ref<Button> btnInfo, btnEditTeam, btnMemberRequest;
  Ref<Node> notiMemberRequest;
  Ref<TeamRoleBubble> teamRoleBubble;

  void OnStart() override;
  void CheckMemberRequestNoti();
  void ShowRoles(const TeamMemberData& member, Vec3 place, const std::string& name);

  FIELDS(MyTeamModule, teamBadgeItem, txtTeamName, txtMember, scrollView, btnInfo, btnEditTeam,
         btnMemberRequest, notiMemberRequest, teamRoleBubble)

 private:
  void SetUI();
  void InitOrRefreshScrollView();
  void CheckEnableBtnMemberRequest();
  void HideChangeRoleBubble();
  bool IsRole(TeamMemberRole atLeast) const;
  void OnClickBtnEditTeam();
  void OnClickBtnMemberRequest();

  void OnGetMyTeam(OnGetMyTeamEvent event);
  void OnEdited(OnEditTeamEvent event);
  void OnRole(OnChangRoleEvent event);
  void OnOnline(OnTeamMemberOnlineChangeEvent) { InitOrRefreshScrollView(); }

  void OnRequests(OnGetListMemberRequestEvent) { CheckMemberRequestNoti(); }

  // May be empty, so test it before use. It shares ownership, so the record lives at least as long
  // as this pointer holds it.
  std::shared_ptr<TeamInfoData> myTeamData_;
};

}  // namespace Social
