/*
 * Adds an advert to the offer of more guests: once watched, it grants cusAddNMCAds guests and is
 * counted for the achievements and as a use.
 */
#include "game/level_screens/going_on/UINeedMoreCusAds.h"

#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/APIManager.h"
#include "game/goals/achievements/AchievementManager.h"

COMPONENT_AS(GamePlay::UINeedMoreCusAds, UINeedMoreCusAds);

namespace GamePlay {

ContinueOffer::Advert UINeedMoreCusAds::GetAdvert() const { return {"NMC", "WATCH_NMC_CLICK"}; }

void UINeedMoreCusAds::OnAdvertWatched() {
  GrantCustomers(Global().cusAddNMCAds);
  APIManager::WatchAdsNM();
  AchievementManager::CountWatchAds();
  CountUse();
}

}  // namespace GamePlay
