#include "tests/game/Player.h"

#include <utility>

#include "game/data/Whereabouts.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/ResourceManager.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/start/LoadingController.h"

void ComeFromLevel() {
  if (GamePlay::GamePlayManager::Instance()) return;  // they do already
  bool wasOff = std::exchange(GamePlay::TutorialController::isOff, true);
  GamePlay::ResourceManager::Instance().LoadGamePlayResource();
  GamePlayDataManager::Instance().ParseLevelData();
  GamePlay::APIManager::LoadToGameplay(DataManager::Get().GetLevel(GamePlay::Whereabouts::currentRes) + 1);
  ASSERT_TRUE(WaitFor([] { return GameUtils::InSceneGamePlay() && !LoadingController::Instance(); }));
  GamePlay::TutorialController::isOff = wasOff;
  LevelResult::BackToMap();
  ASSERT_TRUE(WaitFor([] { return GameUtils::InSceneMap() && !LoadingController::Instance(); }));
  Driver::Until("UIMap/btnPlay2", 30);
  Driver::Wait(2);  // what the map shows by itself has begun
}
