/*
 * Reacts to account events, which arrive through the subscriptions made in OnStart. Choosing the
 * server's data and logging out both go through OpenNewestRestaurant, so that the game does not go
 * on with a restaurant and levels read before the change. A login by itself leaves the current
 * restaurant alone and fetches popups and mail.
 */
#include "game/start/GameEventManager.h"

#include "game/core/EventManager.h"
#include "game/data/OfPlayer.h"
#include "game/data/tables/RestDataManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/ResourceManager.h"
#include "game/monetisation/event_popups/EventPopupManager.h"
#include "game/monetisation/offers/VipPackManager.h"
#include "game/server/account/UIRecommendLogin.h"
#include "game/server/mail/EmailManager.h"

using GamePlay::GamePlayManager;

COMPONENT(GameEventManager);
// The flag tells of one player's choice, so its reset is registered with the player's data.
OF_PLAYER(&GameEventManager::ResetVari);

void GameEventManager::OnStart() {
  EventManager::Subscribe(this, &GameEventManager::OnServerChooseData);
  EventManager::Subscribe(this, &GameEventManager::OnServerLogout);
  EventManager::Subscribe(this, &GameEventManager::OnServerLogin);
}

void GameEventManager::OpenNewestRestaurant() {
  GamePlayManager::GoTo(RestDataManager::GetNewestMapDataCanPlay().rest_id);
  if (GamePlayManager::Instance()) GamePlayManager::Instance()->CleanEveryThing();
  GamePlay::ResourceManager::Instance().LoadGamePlayResource();
  GamePlayDataManager::Instance().ParseLevelData();
}

void GameEventManager::OnServerLogin(ServerLoginEvent event) {
  FirstLoginReward::OnLogin(event);
  EventPopupManager::Instance().FetchEventPopupData();
  EmailManager::FetchNewEmailData();
  VipPackManager::BeginPaid();
}

void GameEventManager::OnServerChooseData(ServerChooseDataEvent event) {
  // Whoever keeps the device's data has nothing to reload, and chooseServerData stays as it was.
  if (event.chooseLocal) return;
  FirstLoginReward::OnServerSaveChosen();
  OpenNewestRestaurant();
  EventPopupManager::Instance().FetchEventPopupData();
  EmailManager::FetchNewEmailData();
  chooseServerData = true;
}

void GameEventManager::OnServerLogout(ServerLogoutEvent) { OpenNewestRestaurant(); }
