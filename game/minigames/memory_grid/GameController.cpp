/*
 * Runs a round in which marked squares are shown briefly and must then be tapped from memory.
 * PrepareLevel copies the level's data, sets up the screen and lays out the squares; after the
 * showing time BeginPlay opens the board and starts the clock. Taps and hints come back from
 * ItemSquare through HandleClickCorrect or HandleClickWrong. The shared phase_ and blockTouch keep
 * boosters and taps in step with this course, and listItemActive tells when the level is won.
 */
#include "game/minigames/memory_grid/GameController.h"

#include <numeric>

#include "engine/data/Random.h"
#include "engine/object/World.h"
#include "game/core/text/I18nExtension.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(MemoryGrid::GameController);

namespace MemoryGrid {

// The marked squares may not outnumber the board, since CreatSquareItem draws them without putting
// any back.
bool LevelModel::IsSound() const {
  return IsAmount(num_square, 1, kMostCells) && IsAmount(num_item_active, 1, num_square) &&
         IsAmount(num_row, 1, kMostCells) && IsAmount(square_size) && IsAmount(time) &&
         IsAmount(score_add, -1) && IsAmount(time_show_result, 0, 60);
}

const MiniGameNames& GameController::Names() const {
  static const MiniGameNames names{
      .type = MinigameType::MemoryGrid,
      .bestScoreKey = "best_score_grid",
      .tutorialKey = "tut_grid",
      .secondChance = {"MemoryGridNSC", "WATCH_NSC_MEMORY_GRID_CLICK", "BUY_NSC_MEMORY_GRID"},
      .claimEvent = "ClaimMemoryGrid",
      .claimDetail = "claim mini game grid"};
  return names;
}

bool GameController::LoadData() {
  if (!GameData::Load("MemoryGrid")) return false;
  // Read only after a successful load; on failure rules_ stays as it was.
  rules_ = GameData::genralData->Rules();
  return true;
}

// --- a level

void GameController::PrepareLevel() {
  const LevelModel* level = GameData::GetDataLevel(currentLevelPlay);
  // Without data for this number the run ends here, and level_ keeps the last level's values.
  if (!level) return ShowFinishPopup();
  level_ = *level;
  SetupLevel();
  CreatSquareItem();
}

void GameController::SetupLevel() {
  phase_ = Phase::Showing;
  numSquareCorrect = 0;
  ShowFound();
  I18nExtension::SetTextI18n(txtLevel.Get(), "MiniGame/grid_level",
                             {{"LEVEL", std::to_string(currentLevelPlay)}});
  timer->ShowFull();
  blurStartPlay->SetActive(true);
  blockTouch->SetActive(true);
  // The squares hide their icons after the same number of seconds, so the board opens as the
  // answer goes.
  Later(static_cast<float>(level_.time_show_result), {this, &GameController::BeginPlay});
}

void GameController::BeginPlay() {
  phase_ = Phase::Playing;
  blurStartPlay->SetActive(false);
  blockTouch->SetActive(false);
  StartTimer(1, static_cast<float>(level_.time));
}

void GameController::ShowFound() {
  txtFound->SetText(std::to_string(numSquareCorrect) + "/" + std::to_string(level_.num_item_active));
}

// Squares are used again from level to level.
void GameController::CreatSquareItem() {
  auto count = static_cast<size_t>(level_.num_square);
  FitScreen();
  // Holds the indices still to be drawn, so none comes twice: from 0, 1, 2, 3 a draw of 2 leaves
  // 0, 1, 3 for the next.
  std::vector<int> rest(count);
  std::iota(rest.begin(), rest.end(), 0);
  listIndexItemActive.clear();
  for (int i = 0; i < level_.num_item_active; ++i) {
    auto drawn = rest.begin() + Random::Range(0, static_cast<int>(rest.size()));
    listIndexItemActive.push_back(*drawn);
    rest.erase(drawn);
  }
  // The list grows but never shrinks: after 16 squares, a level of 9 keeps them all and switches
  // off 9 to 15.
  while (listObject.size() < count)
    listObject.push_back(World::Instantiate(itemSquare.Get(), &myGrid->node()));
  listItemActive.clear();
  for (size_t i = 0; i < listObject.size(); ++i) {
    ItemSquare& square = *listObject[i];
    square.node().name = "square" + std::to_string(i);
    square.node().SetActive(i < count);
    if (i >= count) continue;
    square.isActive = std::ranges::count(listIndexItemActive, static_cast<int>(i)) > 0;
    if (square.isActive) listItemActive.push_back(&square);
    // Comes after isActive is set, because Setup reads it to choose what to show.
    square.Setup(level_.time_show_result);
  }
}

// --- taps

void GameController::HandleClickCorrect(ItemSquare& square) {
  std::erase_if(listItemActive, [&](const auto& one) { return one.Get() == &square; });
  ++numSquareCorrect;
  ShowFound();
  AudioManager::Instance().PlayRising(AudioConstant::MiniGameFound, numSquareCorrect);
  if (!listItemActive.empty()) return;
  phase_ = Phase::Decided;
  blockTouch->SetActive(true);
  timer->Stop();
  float delay = 0.1f;
  // The delay grows before each call, so the cheers start at 0.13, 0.16, 0.19 seconds, in the
  // order of drawing.
  for (int index : listIndexItemActive) listObject[static_cast<size_t>(index)]->Cheer(delay += 0.03f);
  int points = level_.score_add == -1 ? level_.num_item_active : level_.score_add;
  CountLevel(points);
  Later(0.5f, {this, &GameController::StartLevel});
}

void GameController::HandleClickWrong() {
  // Leaving Playing refuses further hints during the two seconds in which the answer is seen.
  phase_ = Phase::Decided;
  blockTouch->SetActive(true);
  timer->Stop();
  for (const auto& square : listObject) square->ShowResult();
  AudioManager::Instance().PlayAudio(AudioConstant::Click_Wrong);
  Later(2, {this, &GameController::ShowNSC});
}

// --- boosters and testers

bool GameController::UseBooster(BoostType type, Button&) {
  if (type == BoostType::MiniGameReset) return StartLevel(), true;
  // An empty list would leave OnClickBtnHint nothing to draw from.
  if (type != BoostType::MiniGameHint || phase_ != Phase::Playing || listItemActive.empty()) return false;
  OnClickBtnHint();
  return true;
}

// The chosen square counts as found, just as if tapped, so a hint on the last one wins the level.
void GameController::OnClickBtnHint() {
  listItemActive[static_cast<size_t>(Random::Range(0, static_cast<int>(listItemActive.size())))]
      ->ShowResultByHint();
}

void GameController::SkipLevel() {
  FinishLevel(level_.score_add == -1 ? level_.num_square : level_.score_add);
}

}  // namespace MemoryGrid
