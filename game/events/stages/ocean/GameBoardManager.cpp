/*
 * Keeps the rules of the board: which tiles a stage has and in what order, what opening one costs
 * and grants, and when a stage is paid. The stage table is shared and static, while progress is
 * read from and written to the saved DataOcean on each call, so nothing here needs to be kept in
 * step with it. Flip collects pearls for a stage, and CompleteStage later turns enough of them
 * into the reward and the next stage.
 */
#include "game/events/stages/ocean/GameBoardManager.h"

#include <algorithm>

#include "engine/data/Random.h"
#include "game/data/DataManager.h"
#include "game/data/DataOcean.h"
#include "game/data/GameUtils.h"
#include "game/data/SavedText.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/stages/ocean/OceanManager.h"

namespace EventOcean::GameTab {

static DataOcean& Saved() { return DataManager::Get().ocean; }
static const GameTabStageConfig& Stage(int index) {
  return GameBoardManager::gameStages.at(static_cast<size_t>(index));
}

// Reads the saved order or draws a new one and saves it at once, so later calls return the same.
// SetInitialGridBoard calls it just for that effect.
std::vector<int> GameBoardManager::GetOrder(int stageIndex) {
  std::vector<int> order;
  for (const TileReward& tile : Stage(stageIndex).tileReward) order.push_back(tile.tileId);
  // What was saved counts only if it names each tile once.
  std::vector<int> saved = ReadNumbers(Saved().GetRandomTileListByIndex(stageIndex));
  // Fails for a stage without a saved order, and also when the table's tile ids have changed:
  // saved 2,1,3 no longer fits a table of 1,2,3,4, so a new order is drawn.
  if (std::ranges::is_permutation(saved, order)) return saved;
  Random::Shuffle(order);
  Saved().SetRandomTileListByIndex(stageIndex, order);
  return order;
}

void GameBoardManager::SetInitialGridBoard() {
  for (int i = 0; i < static_cast<int>(gameStages.size()); ++i) GetOrder(i);
}

bool GameBoardManager::HasClosedTiles(int stageIndex) {
  // Comparing sizes is enough because Flip refuses a tile that is already listed, so no id is
  // counted twice.
  return ReadNumbers(Saved().GetShownTileList(stageIndex)).size() < Stage(stageIndex).tileReward.size();
}
bool GameBoardManager::HasFlipAllTiles() {
  for (int i = 0; i < static_cast<int>(gameStages.size()); ++i)
    if (HasClosedTiles(i)) return false;
  return true;
}

int GameBoardManager::GetStageToPlay() {
  int newest = Saved().LastUnlockedStageIndex();
  // A newest stage with all tiles open is still returned until its reward is claimed. Only after
  // that does the search go back for tiles that were left behind, latest stage first.
  if (HasClosedTiles(newest) || !Saved().GetClaimStageStatusByIndex(newest)) return newest;
  for (int i = newest; i >= 0; --i)
    if (HasClosedTiles(i)) return i;
  return newest;
}

bool GameBoardManager::HasEnoughSeashells() {
  // Measured by the first stage's price; the check for an empty table must come first, as front()
  // needs an element.
  return !gameStages.empty() && Saved().Seashell() >= gameStages.front().seashellRequired;
}

bool GameBoardManager::Flip(int stageIndex, int tileId, GameRewardItem& prize) {
  const GameTabStageConfig& stage = Stage(stageIndex);
  std::vector<int> open = ReadNumbers(Saved().GetShownTileList(stageIndex));
  // All conditions are tested before the first write, so a refusal leaves both the progress and
  // the prize as they were.
  if (Saved().LastUnlockedStageIndex() < stageIndex || std::ranges::count(open, tileId) ||
      Saved().Seashell() < stage.seashellRequired)
    return false;
  // Ids count from 1 in table order, whatever order the tiles are shown in: id 3 reads
  // tileReward[2]. An id beyond the table throws here, before any shells are taken.
  prize = stage.tileReward.at(static_cast<size_t>(tileId - 1)).reward.at(0);
  Saved().SetShownTileList(stageIndex, tileId);
  Saved().SubtractSeashell(stage.seashellRequired);
  // Pearls count only towards their own stage and are not granted like other rewards.
  if (prize.type == RewardType::PEARL) {
    Saved().SetPearlNum(stageIndex, prize.number);
  } else {
    AnalyticData told = OceanManager::Told("OCEAN_CLAIM_TILE");
    told["stage_index"] = std::to_string(stageIndex);
    GameUtils::SaveGameRewardItem(prize, false, told);
  }
  return true;
}

bool GameBoardManager::CompleteStage(int stageIndex) {
  const GameTabStageConfig& stage = Stage(stageIndex);
  // The claim flag keeps a repeated call from paying again, which lets CompleteStages go over all
  // stages blindly.
  if (Saved().GetPearlNum(stageIndex) < stage.pearlRequired || Saved().GetClaimStageStatusByIndex(stageIndex))
    return false;
  int last = static_cast<int>(gameStages.size()) - 1;
  // Held at the last index: with 3 stages, completing one at index 1 gives 2, and the next
  // completion leaves it at 2.
  Saved().SetLastUnlockedStageIndex(std::min(Saved().LastUnlockedStageIndex() + 1, last));
  Saved().SetClaimStageStatusByIndex(stageIndex);
  AnalyticData told = OceanManager::Told("OCEAN_CLAIM_STAGE");
  told["stage_index"] = std::to_string(stageIndex);
  GameUtils::SaveListGameRewardItem(stage.pearlReward, false, told);
  GameAnalytics::TrackEvent("OCEAN_CLAIM_STAGE", {{"stageIndex", stageIndex}});
  return true;
}

void GameBoardManager::CompleteStages() {
  for (int i = 0; i < static_cast<int>(gameStages.size()); ++i) CompleteStage(i);
}

}  // namespace EventOcean::GameTab
