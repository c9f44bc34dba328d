#include "game/core/device/InternetManager.h"

#include "engine/data/Log.h"
#include "engine/device/Device.h"

COMPONENT(InternetManager);

void InternetManager::OnCreate() {
  SingletonPersistent::OnCreate();
  if (instance.Get() != this) return;
  verifier = World::FindComponent<NetworkVerifier>();
  if (!verifier) return Log::Error("no network verifier in the scene");
  World::KeepThroughScenes(verifier->node());
  verifier->onChange.Add({this, &InternetManager::OnNetStatusChanged});
}

void InternetManager::OnNetStatusChanged(NetStatus status) {
  Log::Info(std::string("netStatusChanged : ") + NameOf(status));
}

bool InternetManager::isNetVerified() { return verifier && verifier->status() == NetStatus::NetVerified; }

bool InternetManager::HasInternet() { return isNetVerified() || Device::isOnline; }

void InternetManager::SubscribeNetWorkEvent(const Action<NetStatus>& listener) {
  if (verifier) verifier->onChange.Add(listener);
}

void InternetManager::UnSubscribeNetWorkEvent(const Action<NetStatus>& listener) {
  if (verifier) verifier->onChange.Remove(listener);
}
