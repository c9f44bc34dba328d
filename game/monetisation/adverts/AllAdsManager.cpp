/*
 * Decides whether an advert may appear, then hands the request to IronsourceAdsController.
 * Start-up hooks connect it to the remote values, to popups that name an advert place and to the
 * top bar's video check. Videos the player asks for are held back only by low memory, while
 * full-screen pictures must also pass the rules for their place, the player's level, purchases and
 * the time since earlier adverts.
 */
#include "game/monetisation/adverts/AllAdsManager.h"

#include "game/core/AtStart.h"
#include "game/core/DateTimeUtils.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/DataUtils.h"
#include "game/data/analytics/FirebaseController.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/AdsConfig.h"
#include "game/data/tables/TableManager.h"
#include "game/monetisation/adverts/AdMemoryChecker.h"
#include "game/monetisation/adverts/HappinessManager.h"
#include "game/monetisation/adverts/IronsourceAdsController.h"
#include "game/tester/CheatManager.h"
#include "game/ui/popups/Foreground.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/top_bar/TopBarManager.h"

COMPONENT(AllAdsManager);
AT_START(FirebaseController::onRemoteValues.Add([] { AllAdsManager::Instance().DoStart(); }));
AT_START(UIPopup::onAdvertPlace.Add([](const std::string& place) {
  AllAdsManager::Instance().ShowInterstitial(place);
}));
AT_START(TopBarManager::hasVideo = [] { return AllAdsManager::Instance().IsCanShowRewardedVideo(); });

void AllAdsManager::DoStart() { IronsourceAdsController::Instance().DoInit(); }

bool AllAdsManager::IsCanShowRewardedVideo() {
  auto& controller = IronsourceAdsController::Instance();
  // A full-screen picture or the happiness offer can stand in for a missing video, so any of the
  // three is enough.
  return controller.CanShowRewardedVideo() || controller.CanShowInterstitial() ||
         HappinessManager::ChecCanShowHappiness();
}

bool AllAdsManager::ShowRewardedVideo(Action<bool> onFinish, const std::string& AdPlace,
                                      Action<bool> isCanShow) {
  // With adverts hidden by the cheat, the reward is granted at once and no video plays; this comes
  // before the memory check, so low memory does not refuse it.
  if (CheatManager::Instance().isHideAds) {
    onFinish(true);
    isCanShow(true);
    GameAnalytics::TrackEvent("WatchAdsCheatBtn");
    return true;
  }
  if (AdMemoryChecker::IsLow()) {
    onFinish(false);
    isCanShow(false);
    return false;
  }
  return IronsourceAdsController::Instance().ShowRewardedVideo(std::move(onFinish), AdPlace,
                                                               std::move(isCanShow));
}

bool AllAdsManager::ShowInterstitial(const std::string& AdPlace, Action<bool> showSuccess, Action<> onOpen,
                                     Action<> onFinish) {
  // Here the same cheat refuses the advert instead, as there is no reward to grant. The callbacks
  // are left uncalled.
  if (AdMemoryChecker::IsLow() || CheatManager::Instance().isHideAds ||
      !CheckShowInterstitialByAdsPlace(AdPlace))
    return false;
  return IronsourceAdsController::Instance().ShowInterstitial(AdPlace, showSuccess, std::move(onOpen),
                                                              std::move(onFinish));
}

// Seconds since a saved moment have reached `least`; so they have when there was none.
static bool HasPassed(const char* key, int least) {
  // With a limit of 60, a moment 45 seconds ago gives false and one exactly 60 seconds ago gives
  // true.
  if (!DataUtils::HasKey(key)) return true;
  DateTime then;
  DateTimeUtils::TryParseExact2(DataUtils::GetString(key), then);
  return DateTime::Now().SecondsSince(then) >= least;
}

bool AllAdsManager::CheckShowInterstitialByAdsPlace(const std::string& AdPlace) {
  DataManager& saved = DataManager::Get();
  const auto& rules = TableManager::Instance().tableAds->adsConfig.GetConfigInterstitialByCountry();
  // The indicator is a popup that an advert brings itself: it would ask for the next one, whatever the rules.
  if (AdPlace.starts_with("UILoadIndicator")) return false;
  // A single purchase is enough to end these pictures at every place.
  if (saved.currency.TotalBuyIAP() >= 1 || saved.currency.DisableInterAds() != 0) return false;
  if (Foreground::Has(Foreground::Lesson | Foreground::Advert)) return false;
  // The level is that of map 1. Both waits count separately: with limits of 60 and 30 seconds, a
  // picture 70 seconds ago and a video 20 seconds ago still refuse.
  return !rules.CheckIgnorePlace(AdPlace) && saved.GetDataMap(1).Level() >= rules.min_level &&
         HasPassed(IronsourceAdsController::LAST_INTERSTITIAL, rules.min_seconds) &&
         HasPassed(IronsourceAdsController::LAST_REWARDED, rules.min_seconds_after_reward);
}
