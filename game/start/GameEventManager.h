#pragma once

#include "engine/object/Singleton.h"
#include "game/core/events/ServerEvents.h"

// Follows the player's account: login, the choice of the server's saved data, and logout.
class GameEventManager : public SingletonPersistent<GameEventManager> {
 public:
  bool chooseServerData = false;  // the server's data has replaced the device's in this run

  void OnStart() override;
  void ResetVari() { chooseServerData = false; }
  void SetChooseData() { chooseServerData = true; }

  // Makes the newest playable restaurant the current one and reads its content afresh.
  static void OpenNewestRestaurant();

 private:
  void OnServerLogin(ServerLoginEvent event);
  void OnServerChooseData(ServerChooseDataEvent event);
  void OnServerLogout(ServerLogoutEvent event);
};
