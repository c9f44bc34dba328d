#include "game/core/GameEventManager.h"

#include "game/core/EventManager.h"
#include "game/data/tables/RestDataManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/ResourceManager.h"
#include "game/monetisation/EasterDayManager.h"
#include "game/monetisation/EventPopupManager.h"
#include "game/progression/DecorateManager.h"
#include "game/server/EmailManager.h"

using GamePlay::GamePlayManager;

COMPONENT(GameEventManager);

void GameEventManager::OnStart() {
  EventManager::Subscribe(this, &GameEventManager::OnServerChooseData);
  EventManager::Subscribe(this, &GameEventManager::OnServerLogout);
  EventManager::Subscribe(this, &GameEventManager::OnServerLogin);
}

void GameEventManager::OpenNewestRestaurant() {
  GamePlayManager::currentRes = RestDataManager::GetNewestMapDataCanPlay().rest_id;
  Decorate::DecorateManager::currentId = GamePlayManager::currentRes + 1;
  if (GamePlayManager::Instance()) GamePlayManager::Instance()->CleanEveryThing();
  GamePlay::ResourceManager::Instance().LoadGamePlayResource();
  GamePlayDataManager::Instance().ParseLevelData();
}

void GameEventManager::OnServerLogin(ServerLoginEvent) {
  EventPopupManager::Instance().FetchEventPopupData();
  EmailManager::FetchNewEmailData();
}

void GameEventManager::OnServerChooseData(ServerChooseDataEvent event) {
  if (event.chooseLocal) return;
  EasterDayManager::autoPopupCalled = false;
  OpenNewestRestaurant();
  EventPopupManager::Instance().ResetAll();
  EventPopupManager::Instance().FetchEventPopupData();
  chooseServerData = true;
}

void GameEventManager::OnServerLogout(ServerLogoutEvent) {
  OpenNewestRestaurant();
  EasterDayManager::autoPopupCalled = false;
  EventPopupManager::Instance().ResetAll();
  chooseServerData = false;
}
