#pragma once

#include "engine/object/Component.h"
#include "engine/object/Listeners.h"

enum class NetStatus { Pending, NoNetwork, NotVerified, NetVerified };
const char* NameOf(NetStatus status);

// Finds out whether a real request gets through, and tells when that changes. Stands in the first scene.
class NetworkVerifier : public Component {
 public:
  NetStatus status() const { return status_; }
  Listeners<NetStatus> onChange;

  void OnUpdate() override;

 private:
  void SetStatus(NetStatus status);
  void Probe();

  NetStatus status_ = NetStatus::Pending;
  double nextProbe_ = 0;
  bool isProbing_ = false, wasOnline_ = false;
};
