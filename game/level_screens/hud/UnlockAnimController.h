#pragma once

#include "engine/object/Singleton.h"

// Shows, at a level's start, the kitchen items that are new or better since the last one.
class UnlockAnimController : public SingletonOnce<UnlockAnimController> {
 public:
  // True when something is being shown.
  bool CheckPlayAnim() { return false; }
};
