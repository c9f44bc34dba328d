#include "game/progression/DecorateManager.h"

#include "game/data/DataManager.h"
#include "game/data/tables/RestDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/UICompletedHotel.h"
#include "game/ui/PopupManager.h"
#include "game/ui/UIConstants.h"

using GamePlay::GamePlayManager;

namespace Decorate {

// The restaurant that follows the current one and can be played; none after the last.
static const MapData* NextRestaurant() {
  const MapData* next = RestDataManager::FindNextMapData(GamePlayManager::currentRes);
  return next && next->rest_id != GamePlayManager::currentRes && next->coming_soon != 1 ? next : nullptr;
}

void DecorateManager::ShowPopupCompleteRestaurant() {
  const MapData* next = NextRestaurant();
  if (!next) return PopupManager::Instance().OpenPopup(UIConstants::UIComingSoon);
  int restId = next->rest_id;
  DataManager::Get().SetUnLock(restId, 1);
  PopupManager::Instance().OpenPopup(UIConstants::UICompletedHotel, [restId](UIPopup* popup) {
    if (auto* completed = dynamic_cast<UICompletedHotel*>(popup)) completed->Init(restId);
  });
}

Action<> DecorateManager::CanAutoPopupNavigation() {
  if (!cacheOpenNavi) return {};
  return [] {
    cacheOpenNavi = false;
    PopupManager::Instance().OpenPopup(UIConstants::UINavi);
  };
}

Action<> DecorateManager::CanAutoShowTutFinishItemDeco() {
  int restId = GamePlayManager::currentRes, total = RestDataManager::GetTotalLevel(restId);
  int level = DataManager::Get().GetLevel(restId);
  const MapData* next = NextRestaurant();
  // The next restaurant opens even if the game was left right after the win; the farewell comes once.
  bool isDue = next ? level >= total && !RestDataManager::IsUnLock(next->rest_id)
                    : level == total && GamePlayManager::previousState == GamePlay::GamePreviousState::Win;
  return isDue ? Action<>(&DecorateManager::ShowPopupCompleteRestaurant) : Action<>();
}

}  // namespace Decorate
