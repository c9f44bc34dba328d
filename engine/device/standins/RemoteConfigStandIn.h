#pragma once

#include "engine/data/Json.h"
#include "engine/device/RemoteConfigService.h"

// Gets the values from the game server, at the path "remote_config". Activated values outlive the run.
class RemoteConfigStandIn : public RemoteConfigService {
 public:
  bool isUsable = true, fails = false;
  double delay = 0;
  Json given = Json::MakeMap();  // by a test; they go before the server's

  void CheckDependencies(Action<bool> onEnd) override;
  void Fetch(Action<bool> onEnd) override;
  void Activate(Action<> onEnd) override;
  std::string Text(const std::string& key) const override;
  Status LastStatus() const override { return status_; }
  DateTime LastFetchTime() const override { return fetchTime_; }

 private:
  void End(const Json* values, const Action<bool>& onEnd);

  Json fetched_ = Json::MakeMap();
  Status status_ = Status::Pending;
  DateTime fetchTime_;
};
