/*
 * Shows the button while a rewarded video can be shown, marks it as news while no pause runs, and
 * tracks each opening.
 */
#include "game/monetisation/adverts/WatchAdsBtnMap.h"

#include "game/data/analytics/GameAnalytics.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/monetisation/adverts/WatchAdsManager.h"

COMPONENT(WatchAdsBtnMap);

bool WatchAdsBtnMap::CanShow() { return AllAdsManager::Instance().IsCanShowRewardedVideo(); }
bool WatchAdsBtnMap::HasNews() { return WatchAdsManager::CanWatchAds(); }

void WatchAdsBtnMap::Open() {
  MapButton::Open();
  GameAnalytics::TrackEvent("CLICK_WATCH_ADS_MAP_BUTTON");
}
