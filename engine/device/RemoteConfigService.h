#pragma once

#include <string>

#include "engine/object/Action.h"
#include "engine/time/DateTime.h"

// Values that the makers of the game can change from afar.
class RemoteConfigService {
 public:
  enum class Status { Success, Failure, Pending };
  virtual ~RemoteConfigService() = default;

  virtual void CheckDependencies(Action<bool> onEnd) = 0;  // whether the service can be used
  virtual void Fetch(Action<bool> onEnd) = 0;  // whether the request came to its end; see LastStatus
  virtual void Activate(Action<> onEnd) = 0;   // from then on Text gives the fetched values
  virtual std::string Text(
      const std::string& key) const = 0;  // empty for an unknown key; activated values outlive the run
  virtual Status LastStatus() const = 0;
  virtual DateTime LastFetchTime() const = 0;
};
const char* NameOf(RemoteConfigService::Status status);
