#pragma once

#include "engine/canvas/Button.h"
#include "engine/object/Singleton.h"
#include "game/events/stages/ocean/GameBoard.h"
#include "game/events/stages/ocean/ScoreBoard.h"
#include "game/ui/widgets/MoveLine.h"

namespace EventOcean::GameTab {

// The board's tab: one stage is shown, and others can be looked at.
class GameBoardController : public SingletonOnce<GameBoardController> {
 public:
  Ref<ScoreBoard> scoreBoard;
  Ref<GameBoard> gameBoard;
  Ref<Button> btnBack, btnNext;
  std::vector<std::string> navigationBtnSprites;  // back, back at the first; next, next at the last
  Ref<Node> preventTouch;
  Ref<MoveLine> seashellMoveFx;  // the price on its way to a tile
  Ref<Node> originPos;

  void OnStart() override;
  int GetCurrentStageIndex() const { return currentStageIndex_; }
  static int GetLastStageIndexInConfigData();
  static int GetSeashellRequired(int stageIndex);
  void ShowPreventTouch() { preventTouch->SetActive(true); }
  void HidePreventTouch() { preventTouch->SetActive(false); }
  // What a tile does when it is tapped.
  void Open(TileItem& tile);

  FIELDS(GameBoardController, scoreBoard, gameBoard, btnBack, btnNext, navigationBtnSprites, preventTouch,
         seashellMoveFx, originPos)

 private:
  void ShowStage(int stageIndex);
  void Move(int by);
  void TellShellsAreMissing();
  void PayWithShells(Vec3 tile);

  int currentStageIndex_ = 0;
};

}  // namespace EventOcean::GameTab
