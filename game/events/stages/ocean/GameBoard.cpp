/*
 * Lays out the tiles of a stage and turns one over to show its prize. SetStage takes the order
 * from GameBoardManager, reuses or creates the tiles, and binds each to its reward and its saved
 * state. A tap goes to GameBoardController::Open. Reveal plays the turn, the effects and the
 * rising prize, but saves and grants nothing.
 */
#include "game/events/stages/ocean/GameBoard.h"

#include <algorithm>

#include "engine/object/World.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataManager.h"
#include "game/data/DataOcean.h"
#include "game/data/SavedText.h"
#include "game/events/stages/ocean/GameBoardController.h"
#include "game/events/stages/ocean/GameBoardManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/resources/CommonResources.h"

namespace EventOcean::GameTab {

COMPONENT_AS(TileItem, OceanTile);
COMPONENT_AS(GameBoard, OceanBoard);

void TileItem::OnCreate() {
  btnTile->AddListener({this, [this] { GameBoardController::Instance()->Open(*this); }});
}

void TileItem::Bind(int stageIndex, int index, const TileReward& tile) {
  DataOcean& saved = DataManager::Get().ocean;
  tileIndex_ = index;
  tileId_ = tile.tileId;
  reward_ = tile.reward.at(0);
  // Stages open in sequence: with a last unlocked index of 2, stages 0 to 2 are open.
  isOpen_ = saved.LastUnlockedStageIndex() >= stageIndex;
  // The saved list holds tile ids and not places, so a tile is recognised wherever the order puts
  // it.
  isShown_ = std::ranges::count(ReadNumbers(saved.GetShownTileList(stageIndex)), tileId_) > 0;

  bool isEven = index % 2 == 0;
  imgHideReward->SetSprite(isEven ? sprScallopTile : sprShellfishTile);
  imgLock->SetSprite(isEven ? sprScallopLocked : sprShellfishLocked);
  imgReward->SetSprite(CommonResources::GetCommonAtlasSprite(reward_.GetIconName()));
  txtNum->SetText(UIUtils::GetRewardText(reward_.number, reward_.type));

  imgLock->node().SetActive(!isOpen_);
  // On an open stage one of the two faces is turned to the player. On a locked one both are turned
  // away and the lock is shown instead.
  imgReward->node().SetRotation(isOpen_ && isShown_ ? showImage : hideImage);
  imgHideReward->node().SetRotation(isOpen_ && !isShown_ ? showImage : hideImage);
  HideEffects();
}

void TileItem::Reveal() {
  // Set before the animation, so the tile counts as shown during the whole turn.
  isShown_ = true;
  StartRoutine(Turn());
}

// Takes 0.6 seconds and five times FLIP_TIME in all. The cover has turned away before the prize
// turns in, so the two faces are not seen together, and the light grows in between.
Routine TileItem::Turn() {
  constexpr float kShellsArrive = 0.6f;
  co_await Seconds(kShellsArrive);
  sand->SetActive(true);
  Tween::Rotate(&imgHideReward->node(), hideImage, FLIP_TIME);
  co_await Seconds(FLIP_TIME);
  light->SetActive(true);
  light->SetScale(0.2f);
  Tween::Scale(light.Get(), 1, FLIP_TIME);
  // The glint is kept for pearls.
  glint->SetActive(reward_.type == RewardType::PEARL);
  co_await Seconds(FLIP_TIME);
  Tween::Rotate(&imgReward->node(), showImage, FLIP_TIME);
  co_await Seconds(FLIP_TIME);
  RisePrize();
  Tween::Scale(light.Get(), 0, 2 * FLIP_TIME);
  co_await Seconds(2 * FLIP_TIME);
  HideEffects();
}

void TileItem::HideEffects() {
  for (const auto& effect : {sand, light, glint}) effect->SetActive(false);
}

void TileItem::RisePrize() {
  constexpr float kRise = 90, kSeconds = 0.5f;
  // Above the other tiles.
  Node* copy = World::Instantiate(imgReward->node(), &GameBoardController::Instance()->node());
  // The copy hangs under the controller's node and not under the tile, so it has to be moved to
  // where the icon stands. The icon itself stays on the tile while the copy rises 90 units and is
  // destroyed.
  copy->SetWorldPosition(imgReward->node().WorldPosition());
  Tween::LocalMoveY(copy, copy->LocalPosition().y + kRise, kSeconds).OnComplete([icon = Ref(copy)] {
    World::Destroy(icon);
  });
  AudioManager::Instance().PlayAudio(reward_.type == RewardType::PEARL ? AudioConstant::Room_Clean
                                                                       : AudioConstant::Open_Gift);
}

void GameBoard::SetStage(int stageIndex) {
  currentStageIndex_ = stageIndex;
  // An index outside the configured stages throws here, before any tile is touched.
  const GameTabStageConfig& stage = GameBoardManager::gameStages.at(static_cast<size_t>(stageIndex));
  std::vector<int> order = GameBoardManager::GetOrder(stageIndex);
  tileGrid->columns = stage.numRow;
  tileGrid->cell = tileSize;
  // The tile in the prefab serves only as a pattern and stays hidden, so the copies are switched
  // on one by one.
  tile->node().SetActive(false);
  // Tiles from an earlier stage are used again: going from 9 tiles to 12 creates three.
  while (tileList_.size() < order.size()) {
    tileList_.push_back(World::Instantiate(tile.Get(), &tileGrid->node()));
    tileList_.back()->node().SetActive(true);
  }
  // The order holds tile numbers that start at 1, hence the minus one: an order of 3, 1, 2 puts
  // the third reward in the first place.
  for (size_t i = 0; i < order.size(); ++i)
    tileList_[i]->Bind(stageIndex, static_cast<int>(i),
                       stage.tileReward.at(static_cast<size_t>(order[i] - 1)));
  ShowNotice();
}

void GameBoard::ShowNotice() {
  bool isAllOpen = GameBoardManager::HasFlipAllTiles();
  bool isUnlocked = DataManager::Get().ocean.LastUnlockedStageIndex() >= currentStageIndex_;
  // The three notices exclude one another: all tiles open comes first, then the unlocked stage,
  // then the locked one.
  txtEventCompleted->SetActive(isAllOpen);
  txtInstructions->node().SetActive(!isAllOpen && isUnlocked);
  txtLockedStage->SetActive(!isAllOpen && !isUnlocked);
  // With no closed tile left in this stage there is no price to name; otherwise the text tells how
  // many seashells a tile costs.
  if (!GameBoardManager::HasClosedTiles(currentStageIndex_))
    return txtInstructions->SetTerm("AmazingOcean/txt_stage_open");
  I18nExtension::SetTextI18n(
      txtInstructions.Get(), "AmazingOcean/txt_tap_tile_info",
      {{"SEASHELL_NUM", std::to_string(GameBoardController::GetSeashellRequired(currentStageIndex_))}});
}

}  // namespace EventOcean::GameTab
