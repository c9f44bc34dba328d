/*
 * Chooses the interstitial rules for the player's country, tests popup places against them, and
 * replaces the whole set when the remote configuration holds a readable one.
 */
#include "game/data/tables/AdsConfig.h"

#include <algorithm>

#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "engine/device/RemoteConfigService.h"
#include "game/data/DataLoginUtils.h"

template <class List, class Item>
static bool Contains(const List& list, const Item& item) {
  return std::ranges::find(list, item) != list.end();
}

bool InterstitialConditionModel::CheckIgnorePlace(std::string_view place) const {
  // place_ignore wins in both modes. By default "UIUpgrade(Clone)_Close" passes under Spam but not
  // under Place, where it would have to be in place_enable.
  return Contains(place_ignore, place) ||
         (showAdsInterType == ShowAdsInterType::Place && !Contains(place_enable, place));
}

const InterstitialConditionModel& AdsConfig::GetConfigInterstitialByCountry() const {
  std::string country = DataLoginUtils::PlayerCountryCode();
  // A country in both lists gets more_ads.
  if (Contains(country_more_ads, country)) return more_ads;
  if (Contains(country_iap, country)) return country_iap_ads;
  return default_ads;
}

void TableAds::TryParseAdsConfig() {
  std::string text = Device::RemoteConfig().Text("config_ads_android");
  if (text.empty()) return;
  try {
    Json json = Json::Parse(text);
    // Assigned after the conversion has succeeded, so a throw leaves the old rules in force.
    if (!json.IsNull()) adsConfig = FromJson<AdsConfig>(json);
  } catch (const std::exception& error) {
    Log::Error(std::string("TableAds TryParseAdsConfig") + error.what());
  }
}
