#pragma once

#include "engine/device/NetworkVerifier.h"
#include "engine/object/Singleton.h"
#include "game/core/events/ServerEvents.h"
#include "game/core/events/UpgradeEvents.h"

// Has events, teams, quests and music follow the player's account and upgrades. Stands in the first scene, so
// that it hears the first login.
class SupportListener : public SingletonPersistent<SupportListener> {
 public:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnNetworkState(NetStatus status);
  void OnSceneLoaded();
  void OnUpgradeItem(UpgradeItemEvent event);
  void OnServerLogin(ServerLoginEvent event);
  void OnServerChooseData(ServerChooseDataEvent event);
};
