#pragma once

#include "engine/canvas/Image.h"
#include "game/social/TeamRecords.h"

namespace Social {

// A team's emblem inside the border of its league.
class TeamBadgeItem : public Component {
 public:
  Ref<Image> imgFrame, imgIcon, imgLeagueBorder;

  void SetTeamBadge(const TeamData& data) { SetTeamBadge(data.avatar, data.league); }
  void SetTeamBadge(const TeamAvatarData& avatar, int league);

  FIELDS(TeamBadgeItem, imgFrame, imgIcon, imgLeagueBorder)
};

}  // namespace Social
