#include "game/map/MapController.h"

#include <algorithm>

#include "game/core/EventManager.h"
#include "game/core/events/ServerEvents.h"
#include "game/gameplay/GamePlayManager.h"

using GamePlay::GamePlayManager;

void MapController::OnChooseRestaurant(int restId, int regionId, Action<> mapChangeCallBack) {
  if (restId == GamePlayManager::currentRes) return;
  GamePlayManager::currentRegion = regionId;
  GamePlayManager::currentRes = restId;
  EventManager::Fire(OnMapChangeEvent{restId, regionId});
  ClearAllAutoPopup();
  mapChangeCallBack();
}

void MapController::AddAutoPopup(Action<> action, int id) {
  bool waits =
      std::any_of(autoPopupDatas.begin(), autoPopupDatas.end(), [&](auto& popup) { return popup.id == id; });
  if (action && !waits) autoPopupDatas.push_back({std::move(action), id, indexPopup++});
}

void MapController::SortPopupData() {
  std::stable_sort(autoPopupDatas.begin(), autoPopupDatas.end(),
                   [](const AutoPopupData& a, const AutoPopupData& b) { return a.index > b.index; });
}

void MapController::CheckInvokeAutoPopup() {
  if (autoPopupDatas.empty()) return;
  AutoPopupData next = autoPopupDatas.front();
  next.action();
  RemovePopupDataWithId(next.id);
}

void MapController::RemovePopupDataWithId(int id) {
  auto found =
      std::find_if(autoPopupDatas.begin(), autoPopupDatas.end(), [&](auto& popup) { return popup.id == id; });
  if (found != autoPopupDatas.end()) autoPopupDatas.erase(found);
}
