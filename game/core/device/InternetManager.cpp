/*
 * Answers whether the device is online from the scene's NetworkVerifier, or else from
 * Device::isOnline. Subscribers are added straight to the verifier's onChange, so no list is kept
 * here.
 */
#include "game/core/device/InternetManager.h"

#include "engine/data/Log.h"
#include "engine/device/Device.h"

COMPONENT(InternetManager);

void InternetManager::OnCreate() {
  SingletonPersistent::OnCreate();
  // A second instance stops here and does not listen to the verifier as well.
  if (instance.Get() != this) return;
  verifier_ = World::FindComponent<NetworkVerifier>();
  if (!verifier_) return Log::Error("no network verifier in the scene");
  // This object outlives its scene, so the verifier it refers to has to stay too.
  World::KeepThroughScenes(verifier_->node());
  verifier_->onChange.Add({this, &InternetManager::OnNetStatusChanged});
}

void InternetManager::OnNetStatusChanged(NetStatus status) {
  Log::Info(std::string("netStatusChanged : ") + NameOf(status));
}

bool InternetManager::isNetVerified() { return verifier_ && verifier_->status() == NetStatus::NetVerified; }

bool InternetManager::HasInternet() { return isNetVerified() || Device::isOnline; }

void InternetManager::SubscribeNetWorkEvent(const Action<NetStatus>& listener) {
  // Without a verifier the listener is dropped and not queued, so subscribe after OnCreate.
  if (verifier_) verifier_->onChange.Add(listener);
}

void InternetManager::UnSubscribeNetWorkEvent(const Action<NetStatus>& listener) {
  if (verifier_) verifier_->onChange.Remove(listener);
}
