#pragma once

#include "engine/object/Singleton.h"

enum class BoostType;

// The popup that sells one kind of booster. Not built yet, so it is never open.
class BuyBoostController : public SingletonOnce<BuyBoostController> {
 public:
  void Init(BoostType) {}
};
