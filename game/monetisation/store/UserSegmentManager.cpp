/*
 * Keeps the player's totals of adverts, purchases and money in the saved game, and derives a
 * segment name from them and from the number of login days. The counting methods raise a total and
 * report it, but leave the saved segment as it is. That one changes in CheckChangeSegment, which
 * the first check on a new day calls after it has counted the day.
 */
#include "game/monetisation/store/UserSegmentManager.h"

#include <algorithm>
#include <limits>

#include "engine/data/Unicode.h"
#include "engine/device/Device.h"
#include "game/core/DateTimeUtils.h"
#include "game/core/FloatUtils.h"
#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/DataUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/data/tables/TableUser.h"
#include "game/tester/CheatManager.h"

COMPONENT(UserSegmentManager);

static DataCurrency& Totals() { return DataManager::Get().currency; }
static DataCommon& Common() { return DataManager::Get().common; }

// A saved number may be the largest that there is.
static int OneMore(int count) { return count < std::numeric_limits<int>::max() ? count + 1 : count; }

static void ReportCounts() {
  GameAnalytics::SetFireBaseProperty("TOTAL_ADS_NEW",
                                     UserSegmentManager::Instance().GetCountAdsPropertyFormat());
  CheatManager::Instance().RefreshUserSegmentInfo();
}

static void AddRevenue(double revenue) {
  Totals().SetTotalAdsRevenue(Totals().TotalAdsRevenue() + static_cast<float>(revenue));
  ReportCounts();
}

// The count goes up before AddRevenue, because that also sends the report, which must have the new
// number in it.
void UserSegmentManager::CountAdsRewardView(double revenue) {
  Totals().SetTotalWatchAds(OneMore(Totals().TotalWatchAds()));
  AddRevenue(revenue);
}

void UserSegmentManager::CountAdsInterstitialView(double revenue) {
  Totals().SetTotalWatchAdsInter(OneMore(Totals().TotalWatchAdsInter()));
  AddRevenue(revenue);
}

void UserSegmentManager::CountAdsAppOpenView(double revenue) {
  Totals().SetTotalWatchAdsAppOpen(OneMore(Totals().TotalWatchAdsAppOpen()));
  AddRevenue(revenue);
}

// Brings no revenue, so it reports directly. This total isn't looked at when the segment is
// chosen.
void UserSegmentManager::CountAdsRewardFree() {
  Totals().SetTotalWatchAdsFree(OneMore(Totals().TotalWatchAdsFree()));
  ReportCounts();
}

void UserSegmentManager::CountIAPBuy(double price) {
  Totals().SetTotalBuyIAP(OneMore(Totals().TotalBuyIAP()));
  Totals().SetTotalMoneySpent(Totals().TotalMoneySpent() + static_cast<float>(price));
  GameAnalytics::SetFireBaseProperty("TOTAL_IAP", std::to_string(Totals().TotalBuyIAP()));
  GameAnalytics::SetFireBaseProperty("TOTAL_MONEY_SPENT",
                                     FloatUtils::GetExactFormat(Totals().TotalMoneySpent()));
  CheatManager::Instance().RefreshUserSegmentInfo();
}

// Rewarded, interstitial, app open and free, in this order: "12|3|0|5".
std::string UserSegmentManager::GetCountAdsPropertyFormat() {
  return std::to_string(Totals().TotalWatchAds()) + "|" + std::to_string(Totals().TotalWatchAdsInter()) +
         "|" + std::to_string(Totals().TotalWatchAdsAppOpen()) + "|" +
         std::to_string(Totals().TotalWatchAdsFree());
}

int UserSegmentManager::GetDailyLoginCount() {
  // A read with a default would save it, and the first new day counts from nothing.
  const auto& values = Common().GetIntValuesDict();
  auto found = values.find("login_day_count");
  return found == values.end() ? 0 : found->second;
}

// The first rule that fits wins, so money goes before adverts and adverts before country. Days 4
// to 7 are neither new nor old: they have the lower advert limits of the young, without the extra
// rules for new players.
std::string UserSegmentManager::GetCurrentUserSegment() {
  float spent = Totals().TotalMoneySpent();
  int purchases = Totals().TotalBuyIAP(), adverts = Totals().TotalWatchAds(), days = GetDailyLoginCount();
  bool isNew = days <= 3, isOld = days >= 8;

  // 60 spent in 3 purchases ends here, but in 4 purchases it falls to the next line, unless the
  // player is new.
  if (spent >= 80 || (spent >= 60 && purchases < 4) || (isNew && spent >= 40)) return "IAP_WHALE";
  if ((spent >= 60 && purchases >= 4) || (isNew && spent >= 10)) return "IAP_DOPHIL";
  if (purchases >= 1) return "IAP_MINNOW";
  // 45 adverts give SPAM_ADS on day 2, but on day 5 they pass neither 80 nor 49 and end as
  // EXPLORE_GAME.
  if (adverts > (isOld ? 100 : 80) || (isNew && adverts > 40)) return "SPAM_ADS";
  if (adverts > (isOld ? 59 : 49) || (isNew && adverts >= 20)) return "ADDICTED_ADS";
  if (adverts > (isOld ? 29 : 19)) return "EXPLORE_GAME";
  if (days >= 4) return "None-Value";
  // Only new players get this far, and with at most 19 adverts, as 20 were caught above.
  if (adverts >= 5) return "EXPLORE_GAME";
  if (days > 1) return "None-Value";
  std::string country = DataUtils::GetString("countryCode");
  // An empty code is caught here, since GetTierByCountry would answer "1" for it.
  return country.empty() ? "TIER_UNKNOWN" : "TIER_" + GetTierByCountry(country);
}

// Answers true only if the saved segment was replaced; analytics hears of it only then.
bool UserSegmentManager::CheckChangeSegment() {
  std::string segment = GetCurrentUserSegment();
  if (segment == Common().UserSegment()) return false;
  Common().SetUserSegment(segment);
  GameAnalytics::SetFireBaseProperty("USER_SEGMENT", segment);
  CheatManager::Instance().RefreshUserSegmentInfo();
  return true;
}

void UserSegmentManager::CheckResetNewDay() {
  constexpr const char* kToday = "usr_seg_today";
  constexpr int64_t kDay = 86'400'000;
  DateTime now = *DateTime::Parse(DateTime::Now().ToString()), last = now;  // in whole seconds
  // On the very first call today is saved, so the comparison below finds no new day and nothing is
  // counted.
  if (Common().GetString(kToday).empty()) Common().SetString(kToday, now.ToString());
  DateTimeUtils::TryParseExact(Common().GetString(kToday), last);
  // Both halves are needed. From 23:50 to 00:10 only 20 minutes pass, but the day differs; from 5
  // May to 5 June the day number is the same, but more than 24 hours have passed.
  if (now - last <= kDay && now.Day() == last.Day()) return;

  Common().SetString(kToday, now.ToString());
  bool isCounted = Common().GetIntValuesDict().contains("login_day_count");
  // The first new day stores 0, the second 1. However long the player was away, one return adds
  // one day.
  int days = isCounted ? OneMore(GetDailyLoginCount()) : 0;
  Common().SetInt("login_day_count", days);
  GameAnalytics::SetFireBaseProperty("login_day_count", std::to_string(days));
  // Comes after the count is saved, because the segment reads it from there.
  CheckChangeSegment();
}

void UserSegmentManager::SetFirstTimeOpen() { Common().SetFirstTimeOpen(); }
std::string UserSegmentManager::GetFirstTimeOpen() { return Common().GetFirstTimeOpen(); }

void UserSegmentManager::SetLastTimeOpen() {
  Common().SetString("last_open_time", DateTime::Now().ToString());
  Common().SetString("last_open_version", Device::Info().appVersion);
}

// The table is asked in lower case. A country that it doesn't have is tier 4, while an empty code
// is tier 1.
std::string UserSegmentManager::GetTierByCountry(const std::string& countryCode) {
  if (countryCode.empty()) return "1";
  std::vector<char32_t> lower = Unicode::Decode(countryCode);
  std::transform(lower.begin(), lower.end(), lower.begin(), &Unicode::ToLower);
  const CountryData* country = TableCountry::Get().getCountry(Unicode::Encode(lower));
  return std::to_string(country ? country->tier : 4);
}
