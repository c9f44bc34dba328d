/*
 * Counts enabled holds; the first to come stops the level, the last to go releases it.
 */
#include "game/gameplay/HoldsLevel.h"

#include "game/gameplay/GamePlayManager.h"
#include "game/minigames/common/MiniGameRun.h"

COMPONENT(HoldsLevel);

using GamePlay::GamePlayManager;

void HoldsLevel::OnEnable() {
  ++count_;
  if (GamePlayManager* level = GamePlayManager::Instance()) level->BeginHold();
  if (MiniGameRun* game = MiniGameRun::Instance()) game->OnPauseByDevice();
}

void HoldsLevel::OnDisable() {
  --count_;
  // With two popups open, hiding one leaves count_ at 1.
  if (GamePlayManager* level = GamePlayManager::Instance(); level && !IsAny()) level->EndHold();
}
