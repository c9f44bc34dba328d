#pragma once

// The team's chat. Only what this run remembers is kept yet.
class ChatManager {
 public:
  static inline bool isShowSuggestTeam = false;  // the player was asked to join a team
};
