#pragma once

#include "engine/object/Singleton.h"

// The wheel that is turned for coins. Not built yet, so it is never open.
class SpinController : public SingletonOnce<SpinController> {
 public:
  void OnClickBtnSpin() {}
};
