#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/object/Action.h"

class AdvertService;
class AnalyticsService;
class AttributionService;
class ConsentService;
class NotificationService;
class RemoteConfigService;
class ReviewService;
class SocialService;
class StoreService;

// The device's languages, in the order of their numbers.
enum class SystemLanguage {
  Afrikaans,
  Arabic,
  Basque,
  Belarusian,
  Bulgarian,
  Catalan,
  Chinese,
  Czech,
  Danish,
  Dutch,
  English,
  Estonian,
  Faroese,
  Finnish,
  French,
  German,
  Greek,
  Hebrew,
  Hungarian,
  Icelandic,
  Indonesian,
  Italian,
  Japanese,
  Korean,
  Latvian,
  Lithuanian,
  Norwegian,
  Polish,
  Portuguese,
  Romanian,
  Russian,
  SerboCroatian,
  Slovak,
  Slovenian,
  Spanish,
  Swedish,
  Thai,
  Turkish,
  Ukrainian,
  Vietnamese,
  ChineseSimplified,
  ChineseTraditional,
  Unknown
};
const char* NameOf(SystemLanguage language);

// What the game can learn of the device. A test may change any of it.
struct DeviceInfo {
  std::string id;  // stays the same on this device
  std::string name, model, os;
  std::string platform = "Android";  // the kind of phone that the stand-ins play
  SystemLanguage language = SystemLanguage::English;
  std::string appVersion = "1.0.0", productName = "Restaurant", appId = "game.restaurant";
  int totalMemory = 4096;  // MB
};

// The phone around the game: its services, and what it knows. On a computer each service is a stand-in that
// behaves like the real one, shows what a player would see, and does what a test tells it.
class Device {
 public:
  static AdvertService& Adverts();
  static ConsentService& Consent();
  static StoreService& Store();
  static NotificationService& Notifications();
  static AnalyticsService& Analytics();
  static AttributionService& Attribution();
  static RemoteConfigService& RemoteConfig();
  static SocialService& Social();
  static ReviewService& Review();

  static DeviceInfo& Info();
  static int FreeMemory();  // MB
  static void SetFreeMemory(int megabytes);

  // Whether the device has any connection; see NetworkVerifier for whether it leads anywhere.
  static inline bool isOnline = true;

  // Sets the trusted clock, which otherwise goes by what the device's showed when the game was first started.
  // Without a window the clocks are a test's or a script's, and stay.
  static void TrustTime(int64_t utcMillis);
  static void SetClipboard(const std::string& text);
  // Web pages, "mailto:" and the like. False when nothing on the device opens such an address.
  static bool OpenUrl(const std::string& url);
  static void KeepScreenOn(bool on);
  static void SetFrameRate(int framesPerSecond);
  static std::string TrackingAuthorization();  // "notDetermined", "authorized" or "denied"
  static void RequestTrackingAuthorization();

  // What the remote configuration will deliver from the next fetch on, whatever the server says.
  static void SetRemoteValue(const std::string& key, const std::string& text);

  // How the stand-ins behave from now on; throws for anything that is not listed here.
  //   advert   ok (plays to its end), fail (closed too early), broken (cannot be shown), none (nothing to
  //            load), ask
  //   store    ok, twice (reports one purchase two times), fail (cancelled), the name of a PurchaseFailure,
  //            defer (somebody else has to agree), agree (they do, now), closed (cannot be reached), ask
  //   social   ok, fail, cancel, ask
  //   review   ok, fail, ask
  //   consent  ok, fail, ask
  //   remote   ok, fail, unusable, or the seconds that a fetch takes
  // "ask" leaves the answer to the person who plays, and is what holds without being told.
  static void Steer(const std::string& service, const std::string& outcome);
};
