#pragma once

#include "engine/object/Singleton.h"

// The bakery's oven. Not built yet, so it is never open.
class OvenPanel : public SingletonOnce<OvenPanel> {
 public:
  void OnClickBtnGet() {}
};
