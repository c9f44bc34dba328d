/*
 * Wires the testers' buttons to the running game, to win, lose or quit it or to hand out boosters.
 * The game is looked up at each press, not kept. A win adds its score and goes through DoWin, so
 * the next stage follows as after a played one.
 */
#include "game/minigames/ball_sort/CheatBallSortController.h"

#include "game/data/DataMiniGame.h"
#include "game/minigames/ball_sort/GameManager.h"
#include "game/minigames/hub/MiniGameController.h"

namespace Quenmara::MiniGame::BallSort::Data {

COMPONENT_AS(CheatBallSortController, BallSort.CheatBallSortController);

GameManager& CheatBallSortController::Game() { return Present(GameManager::Instance()); }

void CheatBallSortController::OnStart() {
  btnWin->AddListener({this, &CheatBallSortController::Win});
  btnLose->AddListener({this, [] { Game().ShowFinishPopup(false); }});
  btnQuit->AddListener({this, [] { MiniGameController::Instance().QuitGame(); }});
  btnCheatReset->AddListener({this, [] { Give(BoostType::MiniGameReset, 5); }});
  btnCheatUndo->AddListener({this, [] { Give(BoostType::MiniGameUndo, 5); }});
  // Four uses make one extra tube complete: the first adds it, three more widen it.
  btnCheatTube->AddListener({this, [] { Give(BoostType::MiniGameAddTube, 4); }});
}

void CheatBallSortController::Give(BoostType type, int quantity) {
  DataMiniGame::AddMiniGameBooster(type, quantity);
}

int CheatBallSortController::AddScorePerTube() const {
  // 28 balls with badge 2 give 28 / 4 * 3 = 21.
  return static_cast<int>(Game().board().types().size()) / 4 * (Game().Badge() + 1);
}

void CheatBallSortController::Win() {
  // A second press would score again and start another change of level.
  if (Game().State() == GameState::WIN) return;
  Game().AddScore(AddScorePerTube());
  Game().DoWin();
}

}  // namespace Quenmara::MiniGame::BallSort::Data
