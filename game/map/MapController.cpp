/*
 * Sets up the map scene for the current restaurant and then shows the waiting popups one at a
 * time. OnStart settles which restaurant it is, loads it and starts Arrive, which holds touches
 * back while loading, adverts and login are under way and then fills the queue.
 * CheckInvokeAutoPopup takes one entry per call, so the end of a popup has to lead to another
 * call. When the app comes back to a map that has grown old, ArriveAgain logs in and loads the
 * scene afresh. GamePlayManager::currentRes has to be set before ShowRestaurant, which builds on
 * it.
 */
#include "game/map/MapController.h"

#include <algorithm>

#include "engine/app/App.h"
#include "engine/canvas/ScreenFile.h"
#include "engine/data/Log.h"
#include "engine/time/Time.h"
#include "game/core/EventManager.h"
#include "game/core/SceneName.h"
#include "game/core/events/ServerEvents.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableFashion.h"
#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/ResourceManager.h"
#include "game/goals/achievements/AchievementManager.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/map/Travel.h"
#include "game/map/UIMap.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/monetisation/adverts/WatchAdsManager.h"
#include "game/monetisation/event_popups/EventPopupManager.h"
#include "game/monetisation/offers/BeginnerPackManager.h"
#include "game/monetisation/offers/SpecialOfferManager.h"
#include "game/monetisation/offers/StarterPackManager.h"
#include "game/progression/upgrades/UpgradeController.h"
#include "game/server/account/APIServerManager.h"
#include "game/social/SocialManager.h"
#include "game/start/GameEventManager.h"
#include "game/start/GameManager.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/resources/AudioManager.h"

using GamePlay::GamePlayManager;

COMPONENT(MapController);

void MapController::OnStart() {
  arrived_ = DateTime::Now();
  App::onPause.Add({this, [this](bool isAway) {
                      if (!isAway) CheckArriveAgain();
                    }});
  // Read first, because ending the level and resetting previousState further down may wipe what it
  // depends on. Arrive needs it for the advert after a win.
  bool hasWon = GamePlayManager::Instance() && GamePlayManager::Instance()->IsInGame() &&
                GamePlayManager::previousState == GamePlay::GamePreviousState::Win;
  LevelResult::EndLevel();
  GamePlay::APIManager::SetModeGameplay(GamePlay::LevelModeType::Normal);
  // An event's kitchen has no place here.
  bool isOnMap = RestDataManager::GetMapDataById(GamePlayManager::currentRes) != nullptr;
  // Gives the restaurant to return to, or 0 when there is none. The visit is ended in any case,
  // but needOpenNewestMap goes before `home`.
  int home = Travel::EndVisit();
  if (GameManager::Instance().needOpenNewestMap || (!isOnMap && !home)) {
    GamePlayManager::GoTo(RestDataManager::GetNewestMapDataCanPlay().rest_id);
    GameManager::Instance().ResetOpenNewestMap();
  } else if (home) {
    // What came of a level elsewhere says nothing about his own restaurant.
    GamePlayManager::ResetPreviousState();
    GamePlayManager::GoTo(home);
    if (GamePlayManager* level = GamePlayManager::Instance()) level->CleanEveryThing();
  }
  RestDataManager::SetUnlockHotel1();
  ShowRestaurant();
  ShowScreen();
  AchievementManager::SetScoreFashion(TableFashion::Get().GetTotalOwned());  // free ones, too
  EventPopupManager::Instance().FetchEventPopupData();
  // Has to come before Arrive asks the features: CanAutoUpgradeByWinLose answers nothing while the
  // flag is set.
  UpgradeController::haveTutUpgrade = false;
  SpecialOfferManager::CheckReshowPack();
  BeginnerPackManager::CheckReshowPack();
  WatchAdsManager::CheckResetNewDay();
  StartRoutine(Arrive(hasWon));
  FollowServerData();
  Social::SocialManager::CheckGetMyTeamDataOnMap();
}

// Buttons are there once they can be tapped, and nothing of its own accord comes over them but what is asked
// in the same moment.
Routine MapController::Arrive(bool hasWon) {
  if (UIMap* screen = UIMap::Instance()) screen->ShowPreventTouch();
  co_await Seconds(0.1);
  while (Foreground::Has(Foreground::Loading)) co_await Seconds(0.1);
  if (hasWon && GameUtils::IsFeatureUnlocked(TableGlobal::Get().unlockInterstitialWin))
    AllAdsManager::Instance().ShowInterstitial("Win");
  while (Foreground::Has(Foreground::Advert)) co_await Seconds(0.1);
  // Another device's saved game may have had today's gifts.
  constexpr double kLongestLogin = 3;
  // Waits for the login, but no longer than 3 seconds of real time, so a slow server doesn't keep
  // touches blocked.
  for (double begun = Time::RealNow();
       APIServerManager::Instance().IsAboutToSettle() && Time::RealNow() - begun < kLongestLogin;)
    co_await NextFrame();
  if (UIMap* screen = UIMap::Instance()) screen->HidePreventTouch();
  CanAutoPopupList();
}

bool MapController::IsOld() const {
  constexpr int kHours = 3 * 3600;
  DateTime now = DateTime::Now();
  // A new date is enough by itself: a map opened at 23:55 is old at 00:05. On the same date it
  // takes 3 * 3600 = 10800 seconds.
  return now.Date() != arrived_.Date() || now.SecondsSince(arrived_) >= kHours;
}

void MapController::CheckArriveAgain() {
  if (!IsOld()) return;
  // Who is asked which saved game to keep answers first: a login would ask anew.
  constexpr unsigned kOpen = Foreground::Popup | Foreground::Notice | Foreground::Gift;
  bool isAsked = PopupManager::Instance().IsActivePopup(UIConstants::UIChooseData);
  // The mask names what has to be gone first. Open popups, notices and gifts are normally left out
  // of it, so they don't hold up the arrival; with UIChooseData open, everything is waited for.
  Foreground::WhenFree({this, [this] { StartRoutine(ArriveAgain()); }},
                       isAsked ? Foreground::All : Foreground::All & ~kOpen);
}

// The login brings the server's time, and with it the events of today. It also brings what was played on
// another device, which loads the map by itself; until then nothing is to be played or met here.
Routine MapController::ArriveAgain() {
  constexpr float kLongestLogin = 5;
  static constexpr const char* kIndicator = "arrival";
  // Set before the login, so that IsOld turns false and another return to the app meanwhile
  // doesn't start a second arrival.
  arrived_ = DateTime::Now();
  UIUtils::ShowLoadIndicator(kLongestLogin, {}, kIndicator);
  GamePlayManager::ResetPreviousState();
  APIServerManager& server = APIServerManager::Instance();
  server.DoLogin();
  // Settled or not, after 5 seconds the map is loaded all the same.
  for (double begun = Time::RealNow(); !server.IsSettled() && Time::RealNow() - begun < kLongestLogin;)
    co_await NextFrame();
  UIUtils::HideLoadIndicator(kIndicator);
  Foreground::WhenFree({this, [] { GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP); }});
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
  // Leaves before ResetVari, so the account's state isn't touched for a restaurant that can't be
  // played yet.
  if (!isHere && !RestDataManager::CanPlayNow(newest)) return;
  account.ResetVari();
  if (!isHere) OnChooseRestaurant(newest, 0);
}

void MapController::OnChooseRestaurant(int restId, int regionId, Action<> mapChangeCallBack) {
  if (restId == GamePlayManager::currentRes) return;
  Travel::EndVisit();
  GamePlayManager::GoTo(restId);
  EventManager::Fire(OnMapChangeEvent{restId, regionId});
  if (GamePlayManager* level = GamePlayManager::Instance()) level->CleanEveryThing();
  ShowRestaurant();
  // What waited was meant for the restaurant just left. The delayed step below fills the queue
  // anew, without Counted, so what it adds doesn't raise shownInVisit_ when shown.
  ClearAllAutoPopup();
  Tween::Delay(this, 1, [this, mapChangeCallBack] {
    mapChangeCallBack();
    Log::Info("OnMapChangeEvent");
    // The last one added is shown first: the new restaurant's reward, then the starter pack, then
    // the lesson, as far as they are due.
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
  // The index only grows, so no two entries share one. An entry added later stays at the back,
  // despite its higher index, until this runs again.
  std::ranges::stable_sort(autoPopupDatas, std::greater(), &AutoPopupData::index);
}

void MapController::CheckInvokeAutoPopup() {
  // Nobody looks at an old map; whoever takes it up arrives anew.
  if (autoPopupDatas.empty() || IsOld()) return;
  if (!Foreground::IsFree()) return Foreground::WhenFree({this, &MapController::CheckInvokeAutoPopup});
  // A copy, because the action may remove its own entry or clear the queue while it runs.
  AutoPopupData next = autoPopupDatas.front();
  bool isShown = false;
  // If the action throws, isShown stays false; the entry is dropped all the same and the next one
  // is tried. Each such round shortens the queue, so the recursion comes to an end.
  Guarded("arrival", [&] {
    next.action();
    isShown = true;
  });
  // By id and not from the front, as the action may have changed the queue; if the entry is gone
  // already, nothing happens.
  RemovePopupDataWithId(next.id);
  if (!isShown) CheckInvokeAutoPopup();
}

void MapController::RemovePopupDataWithId(AutoPopup id) {
  auto found = std::ranges::find(autoPopupDatas, id, &AutoPopupData::id);
  if (found != autoPopupDatas.end()) autoPopupDatas.erase(found);
}
