#pragma once

#include <vector>

#include "engine/object/Component.h"

enum class NetStatus { Pending, NoNetwork, NotVerified, NetVerified };
const char* NameOf(NetStatus status);

// Finds out whether a real request gets through, and tells when that changes. Stands in the first scene.
class NetworkVerifier : public Component {
 public:
  NetStatus status() const { return status_; }
  // Listeners may leave while they are called.
  void AddListener(Action<NetStatus> listener) { listeners_.push_back(std::move(listener)); }
  void RemoveListener(const Action<NetStatus>& listener) { std::erase(listeners_, listener); }

  void OnUpdate() override;

 private:
  void SetStatus(NetStatus status);
  void Probe();

  std::vector<Action<NetStatus>> listeners_;
  NetStatus status_ = NetStatus::Pending;
  double nextProbe_ = 0;
  bool isProbing_ = false, wasOnline_ = false;
};
