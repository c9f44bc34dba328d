#pragma once

#include "engine/object/Singleton.h"

// The permission to follow the player across apps, which some phones want to be asked for. Where no such
// question exists, nothing of it is shown.
class AppTrackingTransparencyManager : public SingletonPersistent<AppTrackingTransparencyManager> {
 public:
  bool CheckNeedShowPopupRequest() const { return false; }
  bool CheckNeedShowPopupRequestConfig(int /*level*/) const { return false; }
  void ShowPopupRequest();
  Routine DelayShowPopupRequest();
};
