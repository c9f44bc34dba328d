/*
 * Links the game to the attribution service in both directions. Outwards, it sends tokens, either
 * given directly or looked up by analytics name in the event table. Inwards, it receives the
 * attribution and passes it on to the game's analytics.
 */
#include "game/data/analytics/AdjustController.h"

#include "engine/data/Log.h"
#include "engine/device/AnalyticsService.h"
#include "engine/device/Device.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableEventTracking.h"

COMPONENT(AdjustController);

void AdjustController::OnCreate() {
  // Goes first, because the check below relies on the instance being settled; an object that is
  // not the instance must not start the service.
  SingletonPersistent::OnCreate();
  if (instance.Get() == this)
    Device::Attribution().Start(APP_TOKEN, {this, &AdjustController::OnAttributionChanged});
}

void AdjustController::TrackEvent(const std::string& token) {
  Device::Attribution().TrackEvent({.token = token});
}

// The first row with the name decides: if its enable_track is not 1, nothing is sent and later
// rows are not tried. Names without a row are ignored.
void AdjustController::TrackingAutoEvent(const std::string& analyticsName) {
  for (const EventTrackingData& row : TableEventTracking::Get().configs) {
    if (row.firebase_event != analyticsName) continue;
    if (row.enable_track == 1) TrackEvent(row.adjust_event);
    return;
  }
}

void AdjustController::OnAttributionChanged(const Attribution* attribution) {
  Log::Info("Attribution changed");
  if (!attribution) {
    Log::Error("Attribution changed attribution NULL");
    return;
  }
  GameAnalytics::TrackEvent("Campain_Details", {{"trackerName", attribution->trackerName},
                                                {"network", attribution->network},
                                                {"campaign", attribution->campaign},
                                                {"adgroup", attribution->adgroup},
                                                {"creative", attribution->creative},
                                                {"adid", attribution->adid},
                                                {"clickLabel", attribution->clickLabel},
                                                {"trackerToken", attribution->trackerToken}});
  // Kept as user properties besides the event.
  GameAnalytics::SetFireBaseProperty("USER_ADS_CAMPAIN", attribution->campaign);
  GameAnalytics::SetFireBaseProperty("USER_TRACK_NAME", attribution->trackerName);
}
