#pragma once

namespace Social {

// Ways to a team that several lists have.
class TeamScreens {
 public:
  // What there is to know of it: the player's own at once, another when it has arrived.
  static void OpenTeam(int teamId, bool tellFailure = true, bool canJoin = true);
  static void OpenMyTeam();
  static void EditMyTeam();
};

}  // namespace Social
