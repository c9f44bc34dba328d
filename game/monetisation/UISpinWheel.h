#pragma once

#include "engine/object/Singleton.h"

// A loyalty wheel. Not built yet, so it is never open.
class UISpinWheel : public SingletonOnce<UISpinWheel> {
 public:
  static inline bool cacheTutInfor = false;  // explain the wheel next
  void OnClickBtnFree() {}
  void OnClickBtnInfo() {}
};
