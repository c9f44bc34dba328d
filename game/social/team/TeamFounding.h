#pragma once

namespace Social {

// The price of a new team. It is put aside when the server is asked, so that a team whose answer was lost is
// neither free nor paid for twice, and nobody can spend those gems meanwhile.
class TeamFounding {
 public:
  static void Begin();              // before the request
  static void End(bool isFounded);  // its answer; false without one
  // The server has said which team the player is in, if any.
  static void Settle();

  static int Held();       // gems that are put aside
  static bool IsMyTeam();  // whether the player leads the one that they are in
};

}  // namespace Social
