#include "game/monetisation/WatchAdsBtnMap.h"

#include "game/core/GameAnalytics.h"
#include "game/monetisation/UIWatchAds.h"
#include "game/monetisation/WatchAdsManager.h"
#include "game/ui/Popups.h"

COMPONENT(WatchAdsBtnMap);

bool WatchAdsBtnMap::HasNews() { return WatchAdsManager::CanWatchAds(); }

void WatchAdsBtnMap::Open() {
  Popups::Open<UIWatchAds>([](UIWatchAds& popup) { popup.CheckWatchAdsWhenOpen(); });
  GameAnalytics::TrackEvent("CLICK_WATCH_ADS_MAP_BUTTON");
}
