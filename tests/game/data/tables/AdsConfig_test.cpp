/*
 * Feeds rules for interstitial ads to TableAds through the remote config and checks which of them
 * apply, by country and by place.
 */
#include "game/data/tables/AdsConfig.h"

#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/device/RemoteConfigService.h"
#include "game/data/DataLoginUtils.h"
#include "tests/Play.h"

namespace {

void Deliver(const std::string& rules) {
  Device::SetRemoteValue("config_ads_android", rules);
  Device::RemoteConfig().Fetch({});
  // The fetch gets 30 seconds of frames to finish before Activate puts in force what has arrived.
  for (int i = 0; i < 300; ++i) App::Step(0.1);
  Device::RemoteConfig().Activate({});
  App::Step(0.1);
}

}  // namespace

TEST(AdsConfig, NewRulesChangeOnlyWhatTheyNameAndUnreadableOnesNothing) {
  EngineTest engine;
  TableAds table;
  Deliver(R"({"default_ads":{"min_level":9}, "country_more_ads":["VN"], "country_iap":["VN","US"]})");
  table.TryParseAdsConfig();
  EXPECT_EQ(table.adsConfig.default_ads.min_level, 9);
  // The 19 places built into the defaults stay, because the delivered default_ads names just
  // min_level.
  EXPECT_EQ(table.adsConfig.default_ads.place_ignore.size(), 19u);
  for (const char* useless : {"null", "{\"default_ads\":", "{\"default_ads\":{\"min_level\":[]}}"}) {
    Deliver(useless);
    table.TryParseAdsConfig();
    EXPECT_EQ(table.adsConfig.default_ads.min_level, 9) << useless;
  }
  table.adsConfig.more_ads.min_level = 1;
  table.adsConfig.country_iap_ads.min_level = 2;
  // VN is on both lists and more_ads wins; US is on the second alone; lower case vn matches
  // neither and falls to the default 9.
  for (auto [country, level] : {std::pair{"VN", 1}, {"US", 2}, {"vn", 9}}) {
    DataLoginUtils::SetPlayerCountryCode(country);
    EXPECT_EQ(table.adsConfig.GetConfigInterstitialByCountry().min_level, level) << country;
  }
}

TEST(AdsConfig, PlacesAreIgnoredByNameOrAllowedByName) {
  InterstitialConditionModel rules;
  EXPECT_TRUE(rules.CheckIgnorePlace("UIGoal(Clone)_Open"));
  EXPECT_FALSE(rules.CheckIgnorePlace("UISetting(Clone)_Open"));
  // Place turns the check round: a place not named as allowed is now ignored.
  rules.showAdsInterType = ShowAdsInterType::Place;
  EXPECT_TRUE(rules.CheckIgnorePlace("UISetting(Clone)_Open"));
  EXPECT_FALSE(rules.CheckIgnorePlace("UIGameWin(Clone)_Close"));
}
