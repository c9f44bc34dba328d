#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Fields.h"
#include "game/data/tables/UnlockData.h"

enum class ShowAdsInterType { Spam, Place };

// When and where an advert may come up by itself.
struct InterstitialConditionModel {
  int min_level = 3;
  int min_seconds = 120;
  int default_can_show = 0;
  int default_num_show = 2;
  int min_seconds_after_reward = 60;
  // Places are names of popups as they stand in the scene, with "_Open" or "_Close".
  std::vector<std::string> place_ignore = {"UILoadIndicator(Clone)_Open",
                                           "UILoadIndicator(Clone)_Close",
                                           "UILevelGoal(Clone)_Open",
                                           "UILoading(Clone)_Open",
                                           "UILoading(Clone)_Close",
                                           "UIWatchAds(Clone)_Open",
                                           "UIBubbleAds(Clone)_Open",
                                           "UIGamePause(Clone)_Open",
                                           "UIGamePause(Clone)_Close",
                                           "UIGoal(Clone)_Close",
                                           "UIGoal(Clone)_Open",
                                           "UINeedMoreCusAds(Clone)_Open",
                                           "UINeedMoreCus(Clone)_Open",
                                           "UINeedMoreSpecial(Clone)_Open",
                                           "UINeedMoreSpecialAds(Clone)_Open",
                                           "UINeedMoreTime(Clone)_Open",
                                           "UINeedMoreTimeAds(Clone)_Open",
                                           "UISecondChance(Clone)_Open",
                                           "UIDoubleReward(Clone)_Open"};
  std::vector<std::string> place_enable = {"UIGameWin(Clone)_Close", "UIGameWinReplay(Clone)_Close",
                                           "UIGameLose(Clone)_Open", "UIUpgrade(Clone)_Open"};
  bool use_inter_for_reward = true;
  int use_happiness_limit = 0;
  ShowAdsInterType showAdsInterType = ShowAdsInterType::Spam;
  int timeWatchAdsNeedMoreLimitPerLevel = 1;
  int limitAdsDoubleCoin = 20;  // -1: no limit
  int limitAdsCloseIAP = 10;    // -1: no limit
  int gemWatchAdsIAP = 1;
  int freeGemAdsLimit = 2;
  int freeGemShopAmount = 2;
  int showAdsIconBubbleAdsMap = 1;
  int limit_bubble_ads_daily = 16;
  FIELDS(InterstitialConditionModel, min_level, min_seconds, default_can_show, default_num_show,
         min_seconds_after_reward, place_ignore, place_enable, use_inter_for_reward, use_happiness_limit,
         showAdsInterType, timeWatchAdsNeedMoreLimitPerLevel, limitAdsDoubleCoin, limitAdsCloseIAP,
         gemWatchAdsIAP, freeGemAdsLimit, freeGemShopAmount, showAdsIconBubbleAdsMap, limit_bubble_ads_daily)

  // True where no advert may come up.
  bool CheckIgnorePlace(std::string_view place) const;
};

// For rules that count the adverts of each place apart.
struct InterstitialCallPlaceModel {
  bool can_show = false;
  int num_show = 2;
  bool reset_session = false;
  FIELDS(InterstitialCallPlaceModel, can_show, num_show, reset_session)
};

// The rules of the adverts. Keys and units of the advert services come with the remote configuration.
struct AdsConfig {
  int mediation_type = 4;
  std::string KEY_INTERSTITIAL;
  std::string KEY_REWARDED_VIDEO;
  std::string IRONSOURCE_APP_KEY = "1a2b3c4d5";
  std::string MAX_KEY_INTERSTITIAL;
  std::string MAX_KEY_REWARDED_VIDEO;
  std::string MAX_SDK_KEY;
  UnlockData unlockATT{1, 1, -1};
  int need_show_cmp = 1;
  int call_ads_when_cmp_false = 1;
  int level_to_retry_cmp = 10;
  int time_to_retry_cmp = 1200;
  bool default_consent_when_false = false;
  std::vector<std::string> country_more_ads;
  std::vector<std::string> country_iap;
  InterstitialConditionModel more_ads;
  InterstitialConditionModel country_iap_ads;
  InterstitialConditionModel default_ads;
  FIELDS(AdsConfig, mediation_type, KEY_INTERSTITIAL, KEY_REWARDED_VIDEO, IRONSOURCE_APP_KEY,
         MAX_KEY_INTERSTITIAL, MAX_KEY_REWARDED_VIDEO, MAX_SDK_KEY, unlockATT, need_show_cmp,
         call_ads_when_cmp_false, level_to_retry_cmp, time_to_retry_cmp, default_consent_when_false,
         country_more_ads, country_iap, more_ads, country_iap_ads, default_ads)

  // The rules of the player's country.
  const InterstitialConditionModel& GetConfigInterstitialByCountry() const;
};

// The advert rules in force: the built-in ones until the remote configuration brings others.
class TableAds {
 public:
  AdsConfig adsConfig;

  void TryParseAdsConfig();
};
