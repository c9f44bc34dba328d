/*
 * Asks the system for permission to track, at once or half a second later, unless it is already
 * granted.
 */
#include "game/core/device/AppTrackingTransparencyManager.h"

#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "game/core/device/FirebaseController.h"

COMPONENT(AppTrackingTransparencyManager);

void AppTrackingTransparencyManager::ShowPopupRequest() {
  std::string status = Device::TrackingAuthorization();
  Log::Info("Current authorization status: " + status);
  // Only this status ends the method; each other one sends the event and leads to a request.
  if (status == "authorized") return;
  FirebaseController::Instance().TrackEvent("UIIOS14Request_Call");
  Log::Info("Requesting authorization...");
  Device::RequestTrackingAuthorization();
}

Routine AppTrackingTransparencyManager::DelayShowPopupRequest() {
  co_await Seconds(0.5);
  ShowPopupRequest();
}
