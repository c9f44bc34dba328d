#include "game/map/MapController.h"

#include <algorithm>

#include "engine/canvas/ScreenFile.h"
#include "engine/data/Log.h"
#include "game/core/EventManager.h"
#include "game/core/device/AudioManager.h"
#include "game/core/events/ServerEvents.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableFashion.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/ResourceManager.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/monetisation/adverts/WatchAdsManager.h"
#include "game/monetisation/event_popups/EventPopupManager.h"
#include "game/monetisation/offers/BeginnerPackManager.h"
#include "game/monetisation/offers/SpecialOfferManager.h"
#include "game/monetisation/offers/StarterPackManager.h"
#include "game/progression/upgrades/UpgradeController.h"
#include "game/social/SocialManager.h"
#include "game/start/GameEventManager.h"
#include "game/start/GameManager.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/UIConstants.h"

using GamePlay::GamePlayManager;

COMPONENT(MapController);

void MapController::OnStart() {
  LevelResult::EndLevel();
  GamePlay::APIManager::SetModeGameplay(GamePlay::LevelModeType::Normal);
  // An event's kitchen has no place here.
  bool isOnMap = RestDataManager::GetMapDataById(GamePlayManager::currentRes) != nullptr;
  if (GameManager::Instance().needOpenNewestMap || !isOnMap) {
    GamePlayManager::GoTo(RestDataManager::GetNewestMapDataCanPlay().rest_id);
    GameManager::Instance().ResetOpenNewestMap();
  }
  RestDataManager::SetUnlockHotel1();
  ShowRestaurant();
  ShowScreen();
  AchievementManager::SetScoreFashion(TableFashion::Get().GetTotalOwned());  // free ones, too
  EventPopupManager::Instance().FetchEventPopupData();
  UpgradeController::haveTutUpgrade = false;
  SpecialOfferManager::CheckReshowPack();
  BeginnerPackManager::CheckReshowPack();
  WatchAdsManager::CheckResetNewDay();
  StartRoutine(Arrive());
  FollowServerData();
  Social::SocialManager::CheckGetMyTeamDataOnMap();
}

Routine MapController::Arrive() {
  co_await Seconds(0.1);
  while (Foreground::Has(Foreground::Loading)) co_await Seconds(0.1);
  CanAutoPopupList();
}

void MapController::ShowRestaurant() {
  if (worldMapController) worldMapController->InitMap(GamePlayManager::currentRes);
  GamePlay::ResourceManager::Instance().LoadGamePlayResource();
  GamePlayDataManager::Instance().ParseLevelData();
  AudioManager::Instance().PlayMusicMap();
}

void MapController::ShowScreen() {
  if (!uiMapCanvas) return;
  if (!ScreenFile::Find(UIConstants::UIMap)) return Log::Error("uiMapPrefab is NULL");
  if (Node* screen = ScreenFile::Create(UIConstants::UIMap, &uiMapCanvas->node())) screen->Stretch();
}

// Progress taken over from the server may lead to another restaurant; one that must be downloaded first is
// left to the arrival's list of restaurants.
void MapController::FollowServerData() {
  GameEventManager& account = GameEventManager::Instance();
  if (!account.chooseServerData) return;
  int newest = RestDataManager::GetNewestUnlockedRestId();
  Log::Info("NeedOpenNavigationAndDownload : " + std::to_string(newest));
  bool isHere = newest == GamePlayManager::currentRes;
  if (!isHere && !RestDataManager::CanPlayNow(newest)) return;
  account.ResetVari();
  if (!isHere) OnChooseRestaurant(newest, 0);
}

void MapController::OnChooseRestaurant(int restId, int regionId, Action<> mapChangeCallBack) {
  if (restId == GamePlayManager::currentRes) return;
  GamePlayManager::GoTo(restId);
  EventManager::Fire(OnMapChangeEvent{restId, regionId});
  if (GamePlayManager* level = GamePlayManager::Instance()) level->CleanEveryThing();
  ShowRestaurant();
  ClearAllAutoPopup();
  Tween::Delay(this, 1, [this, mapChangeCallBack] {
    mapChangeCallBack();
    Log::Info("OnMapChangeEvent");
    AddAutoPopup(CanAutoPopTutorial(), AutoPopup::Lesson);
    AddAutoPopup(StarterPackManager::CanAutoPopupStarterPack(), AutoPopup::StarterPack);
    AddAutoPopup(CanAutoPopupRewardNewHotel(), AutoPopup::NewRestaurantReward);
    SortPopupData();
    CheckInvokeAutoPopup();
  }).UseRealTime();
}

bool MapController::IsWaiting(AutoPopup id) const {
  return std::ranges::count(autoPopupDatas, id, &AutoPopupData::id) > 0;
}

void MapController::AddAutoPopup(Action<> action, AutoPopup id) {
  if (action && !IsWaiting(id)) autoPopupDatas.push_back({std::move(action), id, indexPopup++});
}

void MapController::SortPopupData() {
  std::ranges::stable_sort(autoPopupDatas, std::greater(), &AutoPopupData::index);
}

void MapController::CheckInvokeAutoPopup() {
  if (autoPopupDatas.empty()) return;
  if (!Foreground::IsFree()) return Foreground::WhenFree({this, &MapController::CheckInvokeAutoPopup});
  AutoPopupData next = autoPopupDatas.front();
  next.action();
  RemovePopupDataWithId(next.id);
}

void MapController::RemovePopupDataWithId(AutoPopup id) {
  auto found = std::ranges::find(autoPopupDatas, id, &AutoPopupData::id);
  if (found != autoPopupDatas.end()) autoPopupDatas.erase(found);
}
