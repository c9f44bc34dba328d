#pragma once

namespace Social {

// Asks the server about teams and keeps its answers. There is no login yet, so there are none.
class APITeamManager {
 public:
  static void ResetMyTeamData() {}
};

}  // namespace Social
