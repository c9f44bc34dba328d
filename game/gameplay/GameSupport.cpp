#include "game/gameplay/GameSupport.h"

std::string GameSupport::GetTimeFormat(int seconds) {
  if (seconds < 60) return std::to_string(seconds);
  std::string rest = std::to_string(seconds % 60);
  return std::to_string(seconds / 60) + (rest.size() < 2 ? ":0" : ":") + rest;
}

// No level can be won yet.
bool GameSupport::IsFirstTimePlay() { return true; }
