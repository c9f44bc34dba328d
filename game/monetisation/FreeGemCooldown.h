#pragma once

#include "engine/object/Singleton.h"

// Shows when the next free gems are there. Not built yet, so it is never open.
class FreeGemCooldown : public SingletonOnce<FreeGemCooldown> {
 public:
  void RefreshUI() {}
};
