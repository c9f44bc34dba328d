#pragma once

#include <vector>

#include "engine/canvas/Canvas.h"
#include "engine/object/Singleton.h"
#include "engine/time/DateTime.h"
#include "game/map/AutoPopup.h"
#include "game/map/WorldMapController.h"

// A popup that the map shows by itself when its turn comes.
struct AutoPopupData {
  Action<> action;
  AutoPopup id;
  int index = 0;  // when it was queued
};

// The map's controller: which restaurant is shown, and the popups that wait for the player's arrival. The one
// queued last is shown first.
class MapController : public SingletonOnce<MapController> {
 public:
  std::vector<AutoPopupData> autoPopupDatas;
  Ref<Canvas> uiMapCanvas;
  Ref<WorldMapController> worldMapController;
  bool isInitAutoPopup = false;
  int indexPopup = 0;
  bool isShowUpgrade = false;  // by the queue, in this scene
  bool hasOffered = false;

  void OnStart() override;

  // Does nothing, and calls nobody, for the restaurant that is already there.
  void OnChooseRestaurant(int restId, int regionId, Action<> mapChangeCallBack = {});
  // Phones rarely close a game: who finds it open on another day, or hours later, arrives anew.
  void CheckArriveAgain();
  bool IsOld() const;  // such an arrival is due

  // An empty action, or one of a feature that already waits, is not queued.
  void AddAutoPopup(Action<> action, AutoPopup id);
  void SortPopupData();
  void CheckInvokeAutoPopup();
  void RemovePopupDataWithId(AutoPopup id);
  void ClearAllAutoPopup() { autoPopupDatas.clear(); }
  // For an offer, of which one is enough for a visit: whether it may open now, which counts as done.
  bool TakePlaceOfOffer();
  // Asks every feature once whether it has something to show.
  void CanAutoPopupList();

  // What the map itself may have to show on arrival; empty when it is not due.
  static Action<> CanAutoPopLevelGoal();
  static Action<> CanAutoUpgradeByWinLose();
  static Action<> CanAutoPopUpgradeClaim();
  static Action<> CanAutoPopupRewardNewHotel();
  static Action<> CanAutoTutLoseHeart();
  static Action<> CanAutoPopTutorial();
  static Action<> CanAutoPopUpdateVersion();

  FIELDS(MapController, uiMapCanvas, worldMapController)

 private:
  bool IsWaiting(AutoPopup id) const;
  bool IsRoomLeft() const;
  Action<> Counted(Action<> show, AutoPopup id);
  void ShowRestaurant();
  void ShowScreen();
  void FollowServerData();
  Routine Arrive(bool hasWon);
  Routine ArriveAgain();

  int shownInVisit_ = 0;  // what has opened by itself, without the offer
  DateTime arrived_;
};
