/*
 * Marks the map's advert button when adverts can be watched, and tracks each opening after
 * MapButton's own work.
 */
#include "game/monetisation/WatchAdsBtnMap.h"

#include "game/core/GameAnalytics.h"
#include "game/monetisation/WatchAdsManager.h"

COMPONENT(WatchAdsBtnMap);

bool WatchAdsBtnMap::HasNews() { return WatchAdsManager::CanWatchAds(); }

void WatchAdsBtnMap::Open() {
  MapButton::Open();
  GameAnalytics::TrackEvent("CLICK_WATCH_ADS_MAP_BUTTON");
}
