#include "game/map/NaviItem.h"

#include "game/core/I18nExtension.h"
#include "game/core/UIUtils.h"
#include "game/data/DataManager.h"
#include "game/data/tables/RestDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/MapController.h"
#include "game/map/NaviController.h"
#include "game/map/RestaurantUtils.h"
#include "game/ui/MessageBoxData.h"

COMPONENT(NaviItem);

void NaviItem::OnStart() {
  btnChoose->AddListener({this, &NaviItem::OnClickBtnChoose});
  btnUnlock->AddListener({this, &NaviItem::OnClickBtnUnlock});
}

void NaviItem::SetData(const MapData& row, NaviController* list) {
  mapData = &row;
  controller = list;
  UpdateUi();
}

void NaviItem::UpdateUi() {
  int restId = mapData->rest_id;
  bool isComing = mapData->coming_soon == 1, isOpen = !isComing && RestDataManager::IsUnLock(restId);
  bool isHere = restId == GamePlay::GamePlayManager::currentRes;
  txtName->SetTerm(mapData->prefix_multi + "rest" + std::to_string(restId));
  if (txtRegionName) txtRegionName->SetText(RestaurantUtils::GetRegionNameI18N(mapData->region_id));
  bgComingSoon->SetActive(isComing);
  imgBgRest->node().SetActive(!isComing);
  if (!isComing) imgBgRest->SetSprite("map" + std::to_string(restId) + "/background");
  imgBgRest->SetColor(isOpen ? Color{} : Color{0.45f, 0.4f, 0.55f, 1});
  lockRoot->SetActive(!isOpen && !isComing);
  iconLock->SetActive(!isOpen && !isComing);
  imgHightLight->SetActive(isHere);
  objRoot->SetScale(isHere ? 1.05f : 1.f);
  txtLevel->node().SetActive(isOpen);
  int won = std::min(DataManager::Get().GetLevel(restId), mapData->total_level);
  I18nExtension::SetTextI18n(
      txtLevel.Get(), "level_of",
      {{"LEVEL", std::to_string(won)}, {"TOTAL", std::to_string(mapData->total_level)}});
}

void NaviItem::OnClickBtnChoose() {
  if (mapData->coming_soon == 1) return;
  if (!RestDataManager::IsUnLock(mapData->rest_id)) return OnClickBtnUnlock();
  if (controller) controller->OnClickBtnClose();
  if (MapController* map = MapController::Instance())
    map->OnChooseRestaurant(mapData->rest_id, mapData->region_id);
}

void NaviItem::OnClickBtnUnlock() {
  const MapData* previous = RestDataManager::FindPreviousMapData(mapData->rest_id);
  if (!previous) return;
  MessageBoxData box;
  box.title = "complete_all_level_to_unlock_title";
  box.message = "Decorate/txt_require_unlock_rest";
  box.msgI18n_params = {{"REST_NAME", RestaurantUtils::GetRestaurantNameI18n(previous->rest_id)}};
  box.yesText = "OK";
  UIUtils::ShowMsgBox(box);
}
