#pragma once

#include "engine/device/NetworkVerifier.h"
#include "engine/object/Singleton.h"

// Knows whether the device is online, and tells who wants to know of changes.
class InternetManager : public SingletonPersistent<InternetManager> {
 public:
  void OnCreate() override;

  bool HasInternet();
  bool isNetVerified();  // a real request got through
  void SubscribeNetWorkEvent(const Action<NetStatus>& listener);
  void UnSubscribeNetWorkEvent(const Action<NetStatus>& listener);

 private:
  void OnNetStatusChanged(NetStatus status);
  Ref<NetworkVerifier> verifier_;  // of the first scene; without one the device's own report counts
};
