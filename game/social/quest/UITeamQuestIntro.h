#pragma once

#include "engine/canvas/Text.h"
#include "game/social/emblem/TeamBadgeItem.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

namespace Social {

// Tells that a team quest event has begun, and leads there or to the teams.
class UITeamQuestIntro : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UITeamQuestIntro;

  Ref<Button> btnJoin, btnPlay;
  Ref<Text> txtIntroContent;

  void InitEvents() override;

  FIELDS(UITeamQuestIntro, btnJoin, btnPlay, txtIntroContent)

 private:
  void OnClickBtnPlay();
  void OnClickBtnJoin();
};

// The event in the team hub: the members' points, and the way to the quests.
class TeamQuestModule : public Component {
 public:
  Ref<Node> noTeamPanel, teamMemberLeaderboard;
  Ref<TeamBadgeItem> teamBadgeItem;
  Ref<Text> txtTeamName, txtMember;
  Ref<Button> btnPlay;

  void OnCreate() override;
  void OnEnable() override;

  FIELDS(TeamQuestModule, noTeamPanel, teamMemberLeaderboard, teamBadgeItem, txtTeamName, txtMember, btnPlay)

 private:
  void OnClickBtnPlay();
};

}  // namespace Social
