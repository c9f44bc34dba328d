/*
 * Takes the player to the map when the button is tapped.
 */
#include "game/start/GameInit.h"

#include "game/start/GameSceneManager.h"

COMPONENT(GameInit);

void GameInit::OnStart() {
  btnPlay->AddListener([] { GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP); });
}
