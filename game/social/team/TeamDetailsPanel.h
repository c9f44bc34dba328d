#pragma once

#include "engine/canvas/Text.h"
#include "game/social/emblem/TeamBadgeItem.h"

namespace Social {

// A fact: its name, dots, and the value at the end of the line.
class TeamInfoItem : public Component {
 public:
  Ref<Text> leftText, dotsText, rightText;
  void SetRightText(const std::string& text);
  FIELDS(TeamInfoItem, leftText, dotsText, rightText)

 private:
  Routine FitDots();
};

// What is to be known of a team.
class TeamDetailsPanel : public Component {
 public:
  Ref<Text> txtTeamName, txtTeamDesc, txtTotalMember;
  Ref<TeamBadgeItem> teamBadgeItem;
  Ref<TeamInfoItem> teamType, teamScore, teamId, requiredLevel, weeklyHelps;

  void Init(const TeamData& teamData);

  FIELDS(TeamDetailsPanel, txtTeamName, txtTeamDesc, txtTotalMember, teamBadgeItem, teamType, teamScore,
         teamId, requiredLevel, weeklyHelps)
};

}  // namespace Social
