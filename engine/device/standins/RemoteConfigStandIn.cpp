/*
 * Fetch brings values from the server, or from given when no server is set, into fetched_.
 * Activate copies them to DeviceMemory, where Text reads them. So a fetch alone changes nothing
 * that the game reads.
 */
#include "engine/device/standins/RemoteConfigStandIn.h"

#include "engine/data/Log.h"
#include "engine/device/standins/Card.h"
#include "engine/device/standins/DeviceMemory.h"
#include "engine/net/Http.h"

const char* NameOf(RemoteConfigService::Status status) {
  // Indexed by the number of the status, so the order must follow the enum.
  static constexpr const char* kNames[] = {"Success", "Failure", "Pending"};
  return kNames[static_cast<int>(status)];
}

void RemoteConfigStandIn::CheckDependencies(Action<bool> onEnd) {
  After(0, [this, onEnd] { onEnd(isUsable); });
}

void RemoteConfigStandIn::Fetch(Action<bool> onEnd) {
  status_ = Status::Pending;
  After(delay, [this, onEnd] {
    if (fails) return End(nullptr, onEnd);
    if (Http::Server().empty()) return End(given.Size() ? &given : nullptr, onEnd);
    Http::Send({.url = "remote_config", .timeout = 10}, [this, onEnd](const HttpReply& reply) {
      Json values;
      try {
        if (reply.IsOk()) values = Json::Parse(reply.body);
      } catch (const JsonError& error) {
        Log::Warning("remote values: " + std::string(error.what()));
      }
      // If the server says "a" is "1" and given says "2", "2" is kept. Without a map from the
      // server the fetch fails, whatever given holds.
      if (values.IsMap())
        for (const auto& [key, value] : given.Members()) values[key] = value;
      End(values.IsMap() ? &values : nullptr, onEnd);
    });
  });
}

void RemoteConfigStandIn::End(const Json* values, const Action<bool>& onEnd) {
  // A failure leaves the earlier values and their time as they were. The callback gets true either
  // way; LastStatus tells the difference.
  status_ = values ? Status::Success : Status::Failure;
  if (values) {
    fetched_ = *values;
    fetchTime_ = DateTime::UtcNow();
  }
  onEnd(true);
}

void RemoteConfigStandIn::Activate(Action<> onEnd) {
  DeviceMemory::Of("remote") = fetched_;
  DeviceMemory::Changed();
  After(0, [onEnd] { onEnd(); });
}

std::string RemoteConfigStandIn::Text(const std::string& key) const {
  const Json* found = DeviceMemory::Of("remote").Find(key);
  // Values are texts; a server may write a record in place.
  return found ? found->AsText() : std::string();
}
