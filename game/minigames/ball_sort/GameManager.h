#pragma once

#include <memory>

#include "game/minigames/ball_sort/BallSortGameData.h"
#include "game/minigames/ball_sort/TubeLayout.h"
#include "game/minigames/common/MiniGameRun.h"

namespace Quenmara::MiniGame::BallSort::Data {

enum class GameState { PLAYING, MOVING, WIN, LOSE, IN_TUTORIAL };

// Ball sort: balls go from tube to tube, one at a time and only onto their like, until each tube holds one
// colour. Stage follows stage against the clock, and each finished tube scores.
class GameManager : public SingletonOnce<GameManager, MiniGameRun> {
 public:
  Ref<TubeLayout> tubeLayoutComponent;
  Ref<Text> txtDifficulty, txtStage, txtBestScore;
  Ref<Image> imgDifficulty;
  Ref<Node> stageInfo;   // goes with the header
  Ref<Node> cheatPanel;  // for testers

  // What is going on follows from what has happened, so that no two answers can be true at once.
  GameState State() const;
  const Board& board() const { return board_; }
  int Badge() const;  // 0 to 4: how hard the stage is

  // --- what a mini-game is asked
  const MiniGameNames& Names() const override;
  const MiniGameRules& Rules() const override { return rules_; }
  bool LoadData() override;
  void PrepareLevel() override;
  void OnTimeOver() override;
  void OnMoreTime() override;
  int MoreSeconds() const override;
  void OnSecondChance() override;
  void OnNewRun() override;
  int LevelReported() const override { return currentLevelPlay; }
  bool CanPause() const override { return State() != GameState::LOSE; }
  bool AcceptsBoosters() const override { return State() == GameState::PLAYING; }
  bool UseBooster(BoostType type, Button& button) override;
  void TakeBooster(BoostType type) override;
  BoosterAdvertNames BoosterAdvert(const MiniGameBoostData& row) const override;
  void SkipLevel() override;
  void FitScreen() override { tubeLayoutComponent->FitScreen(); }

  void OnCreate() override;
  void OnClickTubeObject(int tube);
  void DoWin();  // the stage fades and the next one comes

  FIELDS(GameManager, tubeLayoutComponent, txtDifficulty, txtStage, txtBestScore, imgDifficulty, stageInfo,
         cheatPanel)

 private:
  bool LoadLevelData();  // draws a stage for the level
  void ShowLevel();
  void StartClock(float from);
  void OfferTime();
  void Move(int from, int to);
  void DoUndoMove();
  void RestartStage();
  bool AddTubeOrPart();
  void Deselect();
  void OnTubeResolved(const Flight& flight);
  void OnLanded();
  void Win();

  MiniGameRules rules_;
  LevelDifficulty difficulty_;
  std::shared_ptr<const LevelData> levelData_;
  int stage_ = 0;  // within the difficulty
  Board board_;
  int selectedTube_ = -1;
  int flights_ = 0;  // balls on their way
  bool isWon_ = false, isTimeOver_ = false;
};

}  // namespace Quenmara::MiniGame::BallSort::Data
