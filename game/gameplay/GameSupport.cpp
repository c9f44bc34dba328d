/*
 * Formats clock text and checks saved progress for a first play.
 */
#include "game/gameplay/GameSupport.h"

#include "game/data/DataManager.h"

std::string GameSupport::GetTimeFormat(int seconds) {
  if (seconds < 60) return std::to_string(seconds);
  // 75 gives "1:15", 65 gives "1:05".
  std::string rest = std::to_string(seconds % 60);
  return std::to_string(seconds / 60) + (rest.size() < 2 ? ":0" : ":") + rest;
}

bool GameSupport::IsFirstTimePlay() { return DataManager::Get().GetLevel(1) == 0; }
