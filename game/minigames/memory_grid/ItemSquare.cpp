/*
 * Shows one square's state and turns a tap into a right or wrong answer for the GameController.
 * The controller sets isActive, then calls Setup; later taps and hints report back to it.
 */
#include "game/minigames/memory_grid/ItemSquare.h"

#include "game/minigames/memory_grid/GameController.h"
#include "game/ui/widgets/Bounce.h"

COMPONENT(MemoryGrid::ItemSquare);

namespace MemoryGrid {

static GameController& Game() { return *GameController::Instance(); }

void ItemSquare::OnCreate() { button->onPress.Add({this, &ItemSquare::OnClickButton}); }

void ItemSquare::Setup(int seconds) {
  isFound = false;
  // A cheer may still be running: with ten marked squares the last starts at 0.4 seconds, and the
  // next level is due at 0.5.
  Tween::KillAllOf(root.Get());
  root->SetScale(1);
  iconWrong->SetActive(false);
  sparks->SetActive(false);
  iconCorrect->SetActive(isActive);
  if (!isActive) return;
  Bounce(root.Get(), {{0.6f, 0}, {1.08f, 0.16f}, {1, 0.1f}});
  Game().Later(static_cast<float>(seconds), {this, [this] { iconCorrect->SetActive(false); }});
}

void ItemSquare::OnClickButton() {
  // A found square must not count twice, and blockTouch covers both the showing time and a decided
  // level.
  if (isFound || Game().IsHelpShown() || Game().blockTouch->IsActive()) return;
  if (isActive) return ShowResultByHint();
  iconWrong->SetActive(true);
  Bounce(root.Get(), {{0.9f, 0.06f}, {1.04f, 0.08f}, {1, 0.08f}});
  Game().HandleClickWrong();
}

void ItemSquare::ShowResult() {
  if (isActive) iconCorrect->SetActive(true);
}

void ItemSquare::ShowResultByHint() {
  isFound = true;
  sparks->SetActive(true);
  iconCorrect->SetActive(true);
  Bounce(root.Get(), {{1.14f, 0.07f}, {0.97f, 0.08f}, {1, 0.06f}});
  Game().HandleClickCorrect(*this);
}

void ItemSquare::Cheer(float delay) {
  Tween::Scale(root.Get(), 1.12f, 0.1f).SetDelay(delay).SetLoops(2, true);
}

}  // namespace MemoryGrid
