#pragma once

#include "engine/object/Singleton.h"
#include "game/ui/UIConstants.h"

// The small popup that offers the gems that are missing. Not built yet, so it is never open.
class IAPSmallController : public SingletonOnce<IAPSmallController> {
 public:
  static constexpr const char* Path = UIConstants::UISmallIAP;

  void Init(int) {}
};
