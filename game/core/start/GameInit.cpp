/*
 * Makes a tap on the play button load the map scene.
 */
#include "game/core/start/GameInit.h"

#include "game/core/start/GameSceneManager.h"

COMPONENT(GameInit);

void GameInit::OnStart() {
  btnPlay->AddListener([] { GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP); });
}
