/*
 * Decides whether the newest unlocked restaurant has to be fetched, and hands back the step that
 * does it instead of doing it at once.
 */
#include "game/start/CommonLogic.h"

#include "game/data/tables/RestDataManager.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/BundleGamePlayManager.h"
#include "game/map/NaviController.h"
#include "game/start/GameEventManager.h"
#include "game/ui/popups/Popups.h"

Action<> CommonLogic::NeedOpenNavigationAndDownload() {
  GameEventManager& account = GameEventManager::Instance();
  if (!account.chooseServerData) return {};
  int restId = RestDataManager::GetNewestUnlockedRestId();
  // Any one of these means that the restaurant is at hand.
  if (restId == GamePlay::GamePlayManager::currentRes || GamePlay::APIManager::IsRestReadLocal(restId) ||
      BundleGamePlayManager::IsDownloaded(restId)) {
    // With nothing to open, the reset is done now; otherwise it waits until the returned action
    // runs.
    account.ResetVari();
    return {};
  }
  return [restId] {
    Popups::Open<NaviController>([=](auto& list) { list.ScrollAndDownload2(restId); });
    GameEventManager::Instance().ResetVari();
  };
}
