/*
 * Reads the player's stored consent answers and decides which adverts they allow, and when to ask
 * again. The two CanShow checks combine digits for the vendor and for each purpose;
 * GetConsentValue adds the configuration's say to them. CheckShowCMP relies on the date and win
 * count that NoteShown resets together.
 */
#include "game/monetisation/adverts/AdConsent.h"

#include <algorithm>
#include <initializer_list>
#include <string>

#include "engine/device/AdvertService.h"
#include "engine/device/Device.h"
#include "game/core/DateTimeUtils.h"
#include "game/data/DataUtils.h"
#include "game/data/tables/AdsConfig.h"
#include "game/data/tables/TableManager.h"

static constexpr const char* kLastShown = "LAST_TIME_SHOW_CMP";
OF_DEVICE(kLastShown);
// The answers, where the form saves them itself.
OF_DEVICE("IABTCF_AddtlConsent", "IABTCF_VendorConsents", "IABTCF_PurposeConsents",
          "IABTCF_VendorLegitimateInterests", "IABTCF_PurposeLegitimateInterests");
static constexpr size_t kVendor = 755;  // the advert service's number in the published list of vendors

static const AdsConfig& Rules() { return TableManager::Instance().tableAds->adsConfig; }

// The answers are texts of digits, one for each purpose or vendor, counted from 1.
static bool HasAttribute(const std::string& text, size_t number) {
  // In "101" number 3 reads the last digit and gives true; number 4 lies past the end and counts
  // as a no.
  return text.size() >= number && text[number - 1] == '1';
}
static bool HasAttribute(const char* key, size_t number) {
  return HasAttribute(Device::Consent().Text(key), number);
}

static bool HasConsentFor(std::initializer_list<size_t> purposes) {
  return HasAttribute("IABTCF_VendorConsents", kVendor) && std::ranges::all_of(purposes, [](size_t purpose) {
           return HasAttribute("IABTCF_PurposeConsents", purpose);
         });
}

static bool HasConsentOrInterestFor(std::initializer_list<size_t> purposes) {
  bool isInterested = HasAttribute("IABTCF_VendorLegitimateInterests", kVendor);
  bool isAgreed = HasAttribute("IABTCF_VendorConsents", kVendor);
  // Each purpose may rest on either ground, so one can pass by interest and the next by consent,
  // but the vendor needs its own digit for that same ground.
  return std::ranges::all_of(purposes, [&](size_t purpose) {
    return (isInterested && HasAttribute("IABTCF_PurposeLegitimateInterests", purpose)) ||
           (isAgreed && HasAttribute("IABTCF_PurposeConsents", purpose));
  });
}

bool AdConsent::CanShowAds() { return HasConsentFor({1}) && HasConsentOrInterestFor({2, 7, 9, 10}); }
bool AdConsent::CanShowPersonalizedAds() {
  // Adds purposes 3 and 4 to those of CanShowAds, so whoever passes here passes there too.
  return HasConsentFor({1, 3, 4}) && HasConsentOrInterestFor({2, 7, 9, 10});
}

bool AdConsent::IsNeeded() { return Rules().need_show_cmp == 1; }
// One yes is enough: given consent, a form that is not needed, or the configured default.
bool AdConsent::GetConsentValue() { return IsGiven() || !IsNeeded() || Rules().default_consent_when_false; }

bool AdConsent::CheckShowCMP() {
  if (!DataUtils::HasKey(kLastShown)) return true;
  // Both waits must be over; enough wins alone do not bring the form back before the time has
  // passed.
  if (DataUtils::GetInt(WINS_SINCE_SHOWN) < Rules().level_to_retry_cmp) return false;
  DateTime shown;
  DateTimeUtils::TryParseExact2(DataUtils::GetString(kLastShown), shown);
  return DateTime::Now().SecondsSince(shown) >= Rules().time_to_retry_cmp;
}

void AdConsent::NoteShown() {
  DataUtils::SetString(kLastShown, DateTimeUtils::GetStringFormatExact(DateTime::Now()));
  DataUtils::SetInt(WINS_SINCE_SHOWN, 0);
}
