#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Layout.h"
#include "engine/canvas/Text.h"
#include "game/data/tables/TableOcean.h"

namespace EventOcean::GameTab {

// A place in the sand: a shell lies on it until it is opened.
class TileItem : public Component {
 public:
  static constexpr float FLIP_TIME = 0.25f;

  Ref<Button> btnTile;
  Ref<Image> imgHideReward, imgReward, imgLock;
  Ref<Text> txtNum;
  // Tiles take turns with their looks.
  std::string sprScallopTile, sprShellfishTile, sprScallopLocked, sprShellfishLocked;
  Vec3 hideImage{0, 90, 0}, showImage;  // turned away, and towards the player
  Ref<Node> sand, light, glint;         // what is seen when it opens; the glint tells of a pearl

  void OnCreate() override;
  void Bind(int stageIndex, int index, const TileReward& tile);
  bool CanOpen() const { return isOpen_ && !isShown_; }
  int Id() const { return tileId_; }
  int Index() const { return tileIndex_; }
  void Reveal();

  FIELDS(TileItem, btnTile, imgHideReward, imgReward, imgLock, txtNum, sprScallopTile, sprShellfishTile,
         sprScallopLocked, sprShellfishLocked, hideImage, showImage, sand, light, glint)

 private:
  Routine Turn();
  void RisePrize();
  void HideEffects();

  GameRewardItem reward_;
  int tileId_ = 0, tileIndex_ = 0;
  bool isShown_ = false;
  bool isOpen_ = false;  // its stage is
};

// The tiles of the stage that is shown.
class GameBoard : public Component {
 public:
  Ref<GridLayout> tileGrid;
  Ref<TileItem> tile;  // the template
  Ref<Text> txtInstructions;
  Ref<Node> txtLockedStage, txtEventCompleted;
  Vec2 tileSize{80, 80};

  void SetStage(int stageIndex);
  void ShowNotice();

  FIELDS(GameBoard, tileGrid, tile, txtInstructions, txtLockedStage, txtEventCompleted, tileSize)

 private:
  std::vector<Ref<TileItem>> tileList_;
  int currentStageIndex_ = 0;
};

}  // namespace EventOcean::GameTab
