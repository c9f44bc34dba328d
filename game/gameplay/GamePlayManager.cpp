#include "game/gameplay/GamePlayManager.h"

#include "game/gameplay/GamePlayDataManager.h"

namespace GamePlay {

void GamePlayManager::CleanEveryThing() { GamePlayDataManager::Instance().ClearCache(); }

}  // namespace GamePlay
