/*
 * Lets the special offer be earned with several adverts instead of gems. Each one watched raises a
 * count that lives in this popup, and the last one required brings the grant.
 */
#include "game/level_screens/going_on/UINeedMoreSpecialAds.h"

#include "game/core/text/I18nExtension.h"
#include "game/data/tables/TableGlobal.h"
#include "game/gameplay/APIManager.h"
#include "game/goals/achievements/AchievementManager.h"

COMPONENT_AS(GamePlay::UINeedMoreSpecialAds, UINeedMoreSpecialAds);

namespace GamePlay {

void UINeedMoreSpecialAds::OnStart() {
  UINeedMoreSpecial::OnStart();
  // Must be set before ShowWatched, which writes it into the label.
  numTimeRequire = Global().timeWatchAdsNeedMoreSpecial;
  ShowWatched();
}

void UINeedMoreSpecialAds::ShowWatched() {
  I18nExtension::SetTextI18n(txtWatch.Get(), "SecondChance/btn_watch_special",
                             {{"TIME", std::to_string(Global().timeAddNMTAdsSpecial)},
                              {"CUS", std::to_string(Global().cusAddNMCAdsSpecial)},
                              {"CURRENT", std::to_string(numTimeWatch)},
                              {"REQUIRE", std::to_string(numTimeRequire)}});
}

ContinueOffer::Advert UINeedMoreSpecialAds::GetAdvert() const {
  return {"NM_SPECIAL", "WATCH_NM_SPECIAL_CLICK"};
}

void UINeedMoreSpecialAds::OnAdvertWatched() {
  ++numTimeWatch;
  AchievementManager::CountWatchAds();
  ShowWatched();
  // With 2 required, the first advert only changes the label to 1 of 2. isPaid_ is still false, so
  // the button works again, and the second advert grants.
  if (numTimeWatch < numTimeRequire) return;
  GrantBoth(Global().timeAddNMTAdsSpecial, Global().cusAddNMCAdsSpecial);
  CountUse();
  APIManager::WatchAdsNM();
}

}  // namespace GamePlay
