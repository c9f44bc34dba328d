/*
 * Passes the end of a level on to whatever depends on it: a win moves progress, stars and offers
 * on, a loss costs a heart and is counted for the upgrades. Both also check for a download.
 */
#include "game/map/LevelManager.h"

#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/HeartManager.h"
#include "game/data/tables/RestDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/BundleGamePlayManager.h"
#include "game/map/StarGiftManager.h"
#include "game/monetisation/offers/NoAdsManager.h"
#include "game/monetisation/offers/PiggyBankManager.h"
#include "game/progression/upgrades/UpgradeManager.h"
#include "game/server/settings/UISupport.h"

using GamePlay::GamePlayManager;

void LevelManager::OnGameWin(int, int restId, int levelId) {
  StarGiftManager::AddStar(restId);
  // Events count levels of their own; only the restaurant's own road moves the player on.
  if (GamePlayManager::currentMode == GamePlay::LevelModeType::Normal)
    DataManager::Get().GetDataMap(restId).SetLevel(levelId);
  UISupport::CountPlayRate();
  UpgradeManager::ResetCountLose();
  // Comes after SetLevel, because it compares the saved level with the one from which downloads
  // start.
  BundleGamePlayManager::CheckAutoDownLoad();
  const GamePlayManager* level = GamePlayManager::Instance();
  // Without a running level the win counts as one that is not hard.
  PiggyBankManager::AddAmount(level && level->currentLevelData.show_ui_hard == 1);
  NoAdsManager::LevelWinCount();
}

void LevelManager::OnGameLose(int, int, int) {
  HeartManager::Minus();
  UpgradeManager::CountLoseTime();
  BundleGamePlayManager::CheckAutoDownLoad();
}

int LevelManager::GetNextLevelPlay(int hotelId) {
  // With level 7 saved the next is 8; a restaurant without map data starts at 1.
  return RestDataManager::GetMapDataById(hotelId) ? DataManager::Get().GetDataMap(hotelId).Level() + 1 : 1;
}
