#pragma once

#include <vector>

#include "engine/object/Singleton.h"
#include "game/gameplay/LevelData.h"

// Reads the level files of the current restaurant and keeps them.
class GamePlayDataManager : public SingletonPersistent<GamePlayDataManager> {
 public:
  std::vector<LevelData> allLevelData;

  void ParseLevelData() {}
  void ClearCache() { allLevelData.clear(); }
};
