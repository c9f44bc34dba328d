#pragma once

#include <vector>

#include "game/data/tables/TableOcean.h"

namespace EventOcean::GameTab {

// The board of the ocean event: stages of covered tiles, in an order that is drawn once for each run. Enough
// pearls complete a stage and open the next.
class GameBoardManager {
 public:
  static inline std::vector<GameTabStageConfig> gameStages;

  static void SetInitialGridBoard();  // draws the order of stages that have none
  static std::vector<int> GetOrder(int stageIndex);
  static bool HasClosedTiles(int stageIndex);
  static bool HasFlipAllTiles();  // in every stage
  static int GetStageToPlay();    // the newest, or an earlier one once only there tiles are left
  static bool HasEnoughSeashells();
  static bool CanFlip() { return !HasFlipAllTiles() && HasEnoughSeashells(); }

  // Takes the shells and grants what lies below the tile, which becomes `prize`. False, and nothing happens,
  // when the tile is open already, or when the stage is shut or the shells are too few.
  static bool Flip(int stageIndex, int tileId, GameRewardItem& prize);
  // Pays for a stage whose pearls are found, and opens the next. True once.
  static bool CompleteStage(int stageIndex);
  static void CompleteStages();  // of a run that ends, if the last pearl came so late
};

}  // namespace EventOcean::GameTab
