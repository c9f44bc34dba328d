/*
 * Adds an advert to the offer of more time: once watched, it grants timeAddNMTAds seconds and is
 * counted for the achievements and as a use.
 */
#include "game/level_screens/going_on/UINeedMoreTimeAds.h"

#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/APIManager.h"
#include "game/goals/achievements/AchievementManager.h"

COMPONENT_AS(GamePlay::UINeedMoreTimeAds, UINeedMoreTimeAds);

namespace GamePlay {

ContinueOffer::Advert UINeedMoreTimeAds::GetAdvert() const { return {"NMT", "WATCH_NMT_CLICK"}; }

void UINeedMoreTimeAds::OnAdvertWatched() {
  GrantTime(Global().timeAddNMTAds);
  AchievementManager::CountWatchAds();
  CountUse();
  APIManager::WatchAdsNM();
}

}  // namespace GamePlay
