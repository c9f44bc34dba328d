#include "engine/device/Device.h"

#include <SDL.h>

#include <cstdlib>
#include <stdexcept>

#include "engine/app/App.h"
#include "engine/device/DeviceLog.h"
#include "engine/device/Machine.h"
#include "engine/device/standins/DeviceClock.h"
#include "engine/device/standins/StandIns.h"

// Empty until the first Get, and again after Forget.
static std::unique_ptr<StandIns> standIns;
static DeviceInfo info;
// In MB. This figure holds until SetFreeMemory is called, which Services does at the start when
// there is a window.
static int freeMemory = 1024;
// Lives only as long as the process, so each run starts undecided again.
static std::string tracking = "notDetermined";

// Building on demand lets a test steer a service before Services::Open has run, since Open goes
// through Get as well and so finds the same object.
StandIns& StandIns::Get() {
  if (!standIns) standIns = std::make_unique<StandIns>();
  return *standIns;
}
// References got from Adverts(), Store() and the others dangle after this. A later Get builds a
// new object, without the outcomes that were steered into the old one.
void StandIns::Forget() { standIns.reset(); }

AdvertService& Device::Adverts() { return StandIns::Get().adverts; }
ConsentService& Device::Consent() { return StandIns::Get().consent; }
StoreService& Device::Store() { return StandIns::Get().store; }
NotificationService& Device::Notifications() { return StandIns::Get().notifications; }
AnalyticsService& Device::Analytics() { return StandIns::Get().analytics; }
AttributionService& Device::Attribution() { return StandIns::Get().attribution; }
RemoteConfigService& Device::RemoteConfig() { return StandIns::Get().remoteConfig; }
SocialService& Device::Social() { return StandIns::Get().social; }
ReviewService& Device::Review() { return StandIns::Get().review; }

// The caller gets the one shared record and may write to it; LearnAboutDevice fills it in this
// way.
DeviceInfo& Device::Info() { return info; }
int Device::FreeMemory() { return freeMemory; }
void Device::SetFreeMemory(int megabytes) { freeMemory = megabytes; }

void Device::TrustTime(int64_t utcMillis) { DeviceClock::Trust(utcMillis); }

// The log entry is made with or without a window, so a test can see what was copied although the
// machine's clipboard is left alone.
void Device::SetClipboard(const std::string& text) {
  if (App::Settings().window) Machine::Copy(text);
  DeviceLog::Add("clipboard", "copy", Json(Json::Map{{"text", text}}));
}

// The answer depends on the beginning of the address alone: "mailto:a" gives true even if the
// machine opens nothing, while "tel:5" gives false. Both are logged, because the entry is made
// before the answer is used.
bool Device::OpenUrl(const std::string& url) {
  bool isKnown = false;
  for (const char* scheme : {"https://", "http://", "mailto:", "app-settings:", "market:"})
    isKnown |= url.starts_with(scheme);
  DeviceLog::Add("url", url);
  // An address of an unknown kind never reaches the machine. If the machine cannot open a known
  // one, a banner shows its first 120 characters in place of the page; the log has the whole.
  if (isKnown && !Machine::OpenPage(url)) Card::Banner("Device/page", url.substr(0, 120));
  return isKnown;
}

void Device::KeepScreenOn(bool on) {
  // The sense is turned round: keeping the screen on means switching the screen saver off.
  if (App::Settings().window) on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}
void Device::SetFrameRate(int framesPerSecond) { App::targetFrameRate = framesPerSecond; }

std::string Device::TrackingAuthorization() { return tracking; }
// Grants at once and without a question, so TrackingAuthorization gives "authorized" as soon as
// this returns.
void Device::RequestTrackingAuthorization() {
  DeviceLog::Add("tracking", "request");
  tracking = "authorized";
}

void Device::SetRemoteValue(const std::string& key, const std::string& text) {
  StandIns::Get().remoteConfig.given[key] = Json(text);
}

// The place of a word in a list, as one of an enumeration's values.
template <class E>
static bool Choose(E& place, const std::string& word,
                   std::initializer_list<std::pair<const char*, E>> choices) {
  // The word is a std::string, so the comparison is by text and not by pointer. Without a match
  // the place keeps its former value, and the caller learns of it only through the result.
  for (const auto& [name, value] : choices) {
    if (word != name) continue;
    place = value;
    return true;
  }
  return false;
}

// Tries three kinds of word in turn: "agree", which acts at once and leaves the outcome for later
// purchases as it was, then the listed outcomes, then the names of the failures.
static bool SteerStore(StoreStandIn& store, const std::string& outcome) {
  using Outcome = StoreStandIn::Outcome;
  if (outcome == "agree") {
    store.AgreeToDeferred();
    return true;
  }
  // Put back before the list is tried, so that a plain "fail" means a cancelled purchase even
  // after an earlier "PaymentDeclined".
  store.failure = PurchaseFailure::UserCancelled;
  if (Choose(store.outcome, outcome,
             {{"ask", Outcome::Ask},
              {"ok", Outcome::Ok},
              {"twice", Outcome::Twice},
              {"fail", Outcome::Fail},
              {"defer", Outcome::Defer},
              {"closed", Outcome::Closed}}))
    return true;
  // Runs through the enumeration by number, so Unknown has to stay its last value.
  // "PaymentDeclined" matches at 5, which sets that failure together with the outcome Fail.
  for (int reason = 0; reason <= static_cast<int>(PurchaseFailure::Unknown); ++reason) {
    if (outcome != NameOf(static_cast<PurchaseFailure>(reason))) continue;
    store.failure = static_cast<PurchaseFailure>(reason);
    store.outcome = Outcome::Fail;
    return true;
  }
  return false;
}

// Delay, failure and usability are set apart from each other. "2.5" changes only the delay, "fail"
// leaves isUsable alone, and "ok" clears both troubles but keeps the delay.
static bool SteerRemote(RemoteConfigStandIn& remote, const std::string& outcome) {
  char* end = nullptr;
  double seconds = std::strtod(outcome.c_str(), &end);
  // The whole word must be a number: "3s" stops at the "s" and "ok" at its first letter, so
  // neither is a delay. An empty word needs its own check, since there the end is reached without
  // any digit. Negative numbers are refused.
  bool isDelay = !outcome.empty() && *end == '\0' && seconds >= 0;
  if (isDelay) remote.delay = seconds;
  if (outcome == "ok" || outcome == "fail") remote.fails = outcome == "fail";
  if (outcome == "ok" || outcome == "unusable") remote.isUsable = outcome == "ok";
  return isDelay || outcome == "ok" || outcome == "fail" || outcome == "unusable";
}

// At most one branch runs, as the service names differ. An unknown service and an unknown outcome
// both leave isKnown false and end in the same exception, so a misspelt word in a test cannot pass
// unnoticed.
void Device::Steer(const std::string& service, const std::string& outcome) {
  using Advert = AdvertStandIn::Outcome;
  using Consent = ConsentStandIn::Outcome;
  using Social = SocialStandIn::Outcome;
  using Review = ReviewStandIn::Outcome;
  StandIns& all = StandIns::Get();
  bool isKnown = false;
  if (service == "advert")
    isKnown = Choose(all.adverts.outcome, outcome,
                     {{"ask", Advert::Ask},
                      {"ok", Advert::Ok},
                      {"fail", Advert::Fail},
                      {"broken", Advert::Broken},
                      {"none", Advert::None}});
  if (service == "consent")
    isKnown = Choose(all.consent.outcome, outcome,
                     {{"ask", Consent::Ask}, {"ok", Consent::Ok}, {"fail", Consent::Fail}});
  if (service == "social")
    isKnown = Choose(
        all.social.outcome, outcome,
        {{"ask", Social::Ask}, {"ok", Social::Ok}, {"cancel", Social::Cancel}, {"fail", Social::Fail}});
  if (service == "review")
    isKnown = Choose(all.review.outcome, outcome,
                     {{"ask", Review::Ask}, {"ok", Review::Ok}, {"fail", Review::Fail}});
  if (service == "store") isKnown = SteerStore(all.store, outcome);
  if (service == "remote") isKnown = SteerRemote(all.remoteConfig, outcome);
  if (!isKnown) throw std::invalid_argument("no such service or outcome: " + service + " " + outcome);
}

// The pointer leads into the list that Products() returns, so it should not be kept across a
// change of that list, such as a Fetch that adds products. If an id stood there twice, the first
// would win.
const StoreProduct* StoreService::Find(const std::string& id) const {
  for (const StoreProduct& product : Products())
    if (product.id == id) return &product;
  return nullptr;
}

// These names are also the words that Steer accepts for the store, so changing one changes what
// tests have to say.
const char* NameOf(PurchaseFailure failure) {
  static constexpr const char* kNames[] = {
      "PurchasingUnavailable", "ExistingPurchasePending", "ProductUnavailable",   "SignatureInvalid",
      "UserCancelled",         "PaymentDeclined",         "DuplicateTransaction", "Unknown"};
  // A negative number becomes a huge index here, so it too fails the range check and gives
  // "Unknown".
  auto index = static_cast<size_t>(failure);
  return index < std::size(kNames) ? kNames[index] : "Unknown";
}

// The order must be that of SystemLanguage: English is 10 in both. A number outside the table
// gives "Unknown".
const char* NameOf(SystemLanguage language) {
  static constexpr const char* kNames[] = {"Afrikaans",
                                           "Arabic",
                                           "Basque",
                                           "Belarusian",
                                           "Bulgarian",
                                           "Catalan",
                                           "Chinese",
                                           "Czech",
                                           "Danish",
                                           "Dutch",
                                           "English",
                                           "Estonian",
                                           "Faroese",
                                           "Finnish",
                                           "French",
                                           "German",
                                           "Greek",
                                           "Hebrew",
                                           "Hungarian",
                                           "Icelandic",
                                           "Indonesian",
                                           "Italian",
                                           "Japanese",
                                           "Korean",
                                           "Latvian",
                                           "Lithuanian",
                                           "Norwegian",
                                           "Polish",
                                           "Portuguese",
                                           "Romanian",
                                           "Russian",
                                           "SerboCroatian",
                                           "Slovak",
                                           "Slovenian",
                                           "Spanish",
                                           "Swedish",
                                           "Thai",
                                           "Turkish",
                                           "Ukrainian",
                                           "Vietnamese",
                                           "ChineseSimplified",
                                           "ChineseTraditional",
                                           "Unknown"};
  auto index = static_cast<size_t>(language);
  return index < std::size(kNames) ? kNames[index] : "Unknown";
}
