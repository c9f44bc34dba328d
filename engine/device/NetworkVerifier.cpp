/*
 * Asks the game server for a sign of life at intervals and turns the result into a status.
 * OnUpdate decides each frame whether a probe is due, and SetStatus tells listeners only of real
 * changes.
 */
#include "engine/device/NetworkVerifier.h"

#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

COMPONENT(NetworkVerifier);

static constexpr double kProbeEvery = 30, kRetryAfter = 5;

const char* NameOf(NetStatus status) {
  static constexpr const char* kNames[] = {"PendingVerification", "NoNetwork", "NotVerified", "NetVerified"};
  return kNames[static_cast<int>(status)];
}

void NetworkVerifier::OnUpdate() {
  bool hasChanged = std::exchange(wasOnline_, Device::isOnline) != Device::isOnline;
  if (!Device::isOnline) return SetStatus(NetStatus::NoNetwork);
  // Back online, the next probe is due at once instead of after the rest of the old wait.
  if (hasChanged) nextProbe_ = 0;
  if (!isProbing_ && Time::RealNow() >= nextProbe_) Probe();
}

void NetworkVerifier::Probe() {
  // Without a game server there is nothing to ask, and the device's word must do.
  if (Http::Server().empty()) {
    nextProbe_ = Time::RealNow() + kProbeEvery;
    return SetStatus(NetStatus::NetVerified);
  }
  // Keeps OnUpdate from sending a second request while this one is out.
  isProbing_ = true;
  Http::Send({.url = "ping", .connectionTimeout = 5, .timeout = 5},
             {this, [this](const HttpReply& reply) {
                isProbing_ = false;
                nextProbe_ = Time::RealNow() + (reply.IsOk() ? kProbeEvery : kRetryAfter);
                // The connection may have gone while the request was out; then NoNetwork must
                // stand.
                if (Device::isOnline)
                  SetStatus(reply.IsOk() ? NetStatus::NetVerified : NetStatus::NotVerified);
              }});
}

void NetworkVerifier::SetStatus(NetStatus status) {
  if (std::exchange(status_, status) != status) onChange(status);
}
