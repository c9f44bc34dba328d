#pragma once

#include "engine/canvas/Button.h"
#include "game/data/BoostType.h"

namespace Quenmara::MiniGame::BallSort::Data {

class GameManager;

// What testers can do to a run. The button that opens it is shown to them only.
class CheatBallSortController : public Component {
 public:
  Ref<Button> btnQuit, btnWin, btnLose, btnCheatReset, btnCheatUndo, btnCheatTube;

  void OnStart() override;
  int AddScorePerTube() const;  // what a stage won this way scores

  FIELDS(CheatBallSortController, btnQuit, btnWin, btnLose, btnCheatReset, btnCheatUndo, btnCheatTube)

 private:
  static GameManager& Game();
  void Win();
  static void Give(BoostType type, int quantity);
};

}  // namespace Quenmara::MiniGame::BallSort::Data
