#pragma once

#include "engine/object/Singleton.h"

// The map's button to the bakery. Not built yet, so it is never open.
class CupcakeButton : public SingletonOnce<CupcakeButton> {
 public:
  void UpdateUi() {}
};
