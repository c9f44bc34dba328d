#pragma once

#include <string>
#include <vector>

#include "engine/object/Singleton.h"
#include "game/monetisation/EventPopupData.h"

// Popups that the server sends. None is asked for yet.
class EventPopupManager : public SingletonPersistent<EventPopupManager> {
 public:
  bool cacheHasEventActive = false;

  void FetchEventPopupData() {}
  void ResetAll() { cacheHasEventActive = false; }
  void IncreateMapCount(const std::string&) {}
  Action<> CanAutoPopup() { return {}; }
  std::vector<EventPopupData> GetListCanShowButton() { return {}; }
};
