#pragma once

#include "engine/object/Singleton.h"

// The small popup that offers the gems that are missing. Not built yet, so it is never open.
class IAPSmallController : public SingletonOnce<IAPSmallController> {
 public:
  void Init(int) {}
};
