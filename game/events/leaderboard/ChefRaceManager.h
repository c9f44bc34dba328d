#pragma once

#include <memory>

#include "engine/object/Action.h"

struct TableChefRace;
namespace GamePlay {
struct LevelDataCount;
}

namespace EventChefRace {

// The race against other chefs. None runs yet.
class ChefRaceManager {
 public:
  static inline std::shared_ptr<const TableChefRace> TableConfigs;
  static inline int cachedScore = 0;  // not yet shown on the map

  static void ClearTemporaryLists() { cachedScore = 0; }
  static bool CanShowLosingScoreAlert() { return false; }
  static bool CanShowDropDown() { return false; }
  static void AddMyScoreOnWin(const GamePlay::LevelDataCount&, int) {}
  static void UpdateScoreBotOnLose() {}
  static void CheckShowAnimAddScore(float) {}
  static Action<> CanAutoPopupIntro() { return {}; }
  static Action<> CanAutoPopupRoundEnd() { return {}; }
};

}  // namespace EventChefRace
