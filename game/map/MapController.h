#pragma once

#include <vector>

#include "engine/object/Singleton.h"

// A popup that the map shows by itself when its turn comes.
struct AutoPopupData {
  Action<> action;
  int id = 0;     // which feature
  int index = 0;  // when it was queued
};

// The map's controller: which restaurant is shown, and the popups that wait for the player's arrival. The one
// queued last is shown first.
class MapController : public SingletonOnce<MapController> {
 public:
  std::vector<AutoPopupData> autoPopupDatas;
  bool isInitAutoPopup = false;
  int indexPopup = 0;

  void OnChooseRestaurant(int restId, int regionId, Action<> mapChangeCallBack = {});

  // An empty action, or one of a feature that already waits, is not queued.
  void AddAutoPopup(Action<> action, int id);
  void SortPopupData();
  void CheckInvokeAutoPopup();
  void RemovePopupDataWithId(int id);
  void ClearAllAutoPopup() { autoPopupDatas.clear(); }
  // Asks every feature once whether it has something to show.
  void CanAutoPopupList() { isInitAutoPopup = true; }
};
