#pragma once

#include "engine/object/Singleton.h"

// Talks to the advert service, and asks for the player's consent. Neither is built yet.
class IronsourceAdsController : public SingletonPersistent<IronsourceAdsController> {
 public:
  void CheckShowCMP() {}
};
