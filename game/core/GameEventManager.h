#pragma once

#include "engine/object/Singleton.h"

// Follows the player's account: login, the choice of the server's saved data, and logout.
class GameEventManager : public SingletonPersistent<GameEventManager> {
 public:
  bool chooseServerData = false;  // the server's data has replaced the device's in this run

  void ResetVari() { chooseServerData = false; }
  void SetChooseData() { chooseServerData = true; }
};
