#pragma once

#include "engine/object/Singleton.h"

// The popup of teams. Not built yet, so it is never open.
class UISocial : public SingletonOnce<UISocial> {
 public:
  void OnClickBtnInfo() {}
};
