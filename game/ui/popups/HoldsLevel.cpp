#include "game/ui/popups/HoldsLevel.h"

#include <algorithm>

#include "engine/object/Node.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/minigames/common/MiniGameRun.h"

COMPONENT(HoldsLevel);

using GamePlay::GamePlayManager;

bool HoldsLevel::IsAny() {
  return std::ranges::any_of(all_, [](const HoldsLevel* one) { return !one->node().IsDestroying(); });
}

void HoldsLevel::OnEnable() {
  all_.push_back(this);
  if (GamePlayManager* level = GamePlayManager::Instance(); level && !level->IsPause()) level->BeginHold();
  if (MiniGameRun* game = MiniGameRun::Instance()) game->OnPauseByDevice();
}

void HoldsLevel::OnDisable() {
  std::erase(all_, this);
  if (GamePlayManager* level = GamePlayManager::Instance(); level && !IsAny()) level->EndHold();
}
