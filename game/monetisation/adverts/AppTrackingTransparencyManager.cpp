/*
 * Asks the device for tracking permission unless it is already granted, at once or after half a
 * second.
 */
#include "game/monetisation/adverts/AppTrackingTransparencyManager.h"

#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "game/data/analytics/FirebaseController.h"

COMPONENT(AppTrackingTransparencyManager);

void AppTrackingTransparencyManager::ShowPopupRequest() {
  std::string status = Device::TrackingAuthorization();
  Log::Info("Current authorization status: " + status);
  // Any other status goes on to the request, and the event is tracked just before it.
  if (status == "authorized") return;
  FirebaseController::Instance().TrackEvent("UIIOS14Request_Call");
  Log::Info("Requesting authorization...");
  Device::RequestTrackingAuthorization();
}

Routine AppTrackingTransparencyManager::DelayShowPopupRequest() {
  co_await Seconds(0.5);
  ShowPopupRequest();
}
