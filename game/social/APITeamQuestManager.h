#pragma once

namespace Social {

// Asks the server about team quests. There is no login yet, so nothing is asked.
class APITeamQuestManager {
 public:
  static void GetEventData() {}
  static void StarGame() {}
};

}  // namespace Social
