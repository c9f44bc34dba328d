/*
 * Brings up the remote configuration service, fetches its values and lets the content step begin
 * once, whichever path gets there first. A dependency check leads to a fetch and then to
 * activation; a failed fetch starts InitDownloadData just as an activated one does. OnStart starts
 * it too, so a service that stays silent cannot hold the game up. The analytics calls go through
 * IsReady, which shares firebaseInitialized with this chain and sets it going again if it has not
 * succeeded.
 */
#include "game/data/analytics/FirebaseController.h"

#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "engine/device/RemoteConfigService.h"
#include "engine/time/Tween.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/AdsConfig.h"
#include "game/data/tables/TableManager.h"

COMPONENT(FirebaseController);

static constexpr double kLongestWait = 5, kBeforeData = 0.1;

void FirebaseController::OnStart() {
  // What the last answer said holds until the next one, and if none comes.
  TableManager::Instance().tableAds->TryParseAdsConfig();
  // Offline, or while GetLevel(1) is 0, the content step follows after 0.1 seconds instead of
  // giving the server time to answer.
  if (!GameUtils::HasInternet() || DataManager::Get().GetLevel(1) == 0) {
    Log::Info("No internet on start init firebase");
    StartRoutine(InitDownloadData(kBeforeData));
    InitializeFirebase();
    return;
  }
  Log::Info("Has internet on start init firebase");
  InitializeFirebase();
  // With a connection this is the upper bound: 5 seconds here plus 0.1 in the routine, about 5.1
  // in all, unless a fetch result came sooner.
  Tween::Delay(this, kLongestWait, [this] { StartRoutine(InitDownloadData(kBeforeData)); }).UseRealTime();
}

Routine FirebaseController::InitDownloadData(double delay) {
  co_await Seconds(delay);
  // Tested after the wait, because several of these routines may be waiting at once: the first to
  // wake sets the flag and the others end here. Setting it before the listeners run keeps one of
  // them from starting the step again.
  if (isCallDownloadData) co_return;
  isCallDownloadData = true;
  onContentDue();
}

void FirebaseController::InitializeFirebase() {
  if (firebaseInitialized || firebaseIniting) return;
  firebaseIniting = true;
  try {
    Device::RemoteConfig().CheckDependencies({this, &FirebaseController::OnDependenciesChecked});
  } catch (const std::exception&) {
    // Left set, this flag would turn away later attempts from IsReady.
    firebaseIniting = false;
  }
}

void FirebaseController::OnDependenciesChecked(bool areAvailable) {
  firebaseIniting = false;
  // Without the dependencies nothing is fetched, so the content step rests on what OnStart set up.
  // As firebaseIniting is already cleared, the next analytics call asks again.
  if (!areAvailable) return;
  Log::Info("Enabling data collection.");
  firebaseInitialized = true;
  FetchDataAsync();
  Device::Analytics().SetUserId(std::to_string(DataLoginUtils::SyncUserId()));
}

// --- remote values

void FirebaseController::FetchDataAsync() {
  Device::RemoteConfig().Fetch({this, &FirebaseController::FetchComplete});
}

void FirebaseController::FetchComplete(bool isFinished) {
  RemoteConfigService& service = Device::RemoteConfig();
  if (!isFinished) {
    Log::Error("Retrieval hasn't finished.");
    return OnFetchDataCompleteWithErrorStatus();
  }
  if (service.LastStatus() != RemoteConfigService::Status::Success) {
    Log::Error(std::string("FetchComplete was unsuccessful\nLastFetchStatus: ") +
               NameOf(service.LastStatus()));
    return OnFetchDataCompleteWithErrorStatus();
  }
  service.Activate({this, [this] {
                      Log::Info("Remote data loaded and ready for use. Last fetch time " +
                                Device::RemoteConfig().LastFetchTime().ToString() + ".");
                      OnFetchDataComplete();
                    }});
}

void FirebaseController::OnFetchDataCompleteWithErrorStatus() { StartRoutine(InitDownloadData(kBeforeData)); }

// If the delay from OnStart has already begun the content step, the routine started here just
// ends, but the new rules still reach tableAds and the listeners.
void FirebaseController::OnFetchDataComplete() {
  // The content step comes a moment later, so that the server's settings are in place for all that follows
  // from it.
  StartRoutine(InitDownloadData(kBeforeData));
  TableManager::Instance().tableAds->TryParseAdsConfig();
  onRemoteValues();
  Log::Info("OnFetchDataComplete");
}

std::string FirebaseController::GetRemoteConfigValue(const std::string& key) {
  return Device::RemoteConfig().Text(key);
}

// --- analytics

bool FirebaseController::IsReady() {
  // When the check answers later, the call that set it off still gets false.
  if (!firebaseInitialized) InitializeFirebase();
  return firebaseInitialized;
}

// 32-bit integers and doubles stay numbers; floats and longer integers go out as text.
static AnalyticsService::Parameters ToParameters(const AnalyticData& data) {
  AnalyticsService::Parameters parameters;
  for (const auto& [key, value] : data.Entries()) {
    // A real that survives the trip through float counts as one: 0.5 does and goes out as text,
    // 0.1 does not and stays a double.
    bool isFloat = value.IsReal() && value == Json(static_cast<float>(value.AsReal()));
    // 3000000000 is changed by the clamp, so it fails this test and becomes text.
    if (value.IsInt() && value.AsInt() == ClampToInt(value.AsInt()))
      parameters.emplace_back(key, value.AsInt());
    else if (value.IsReal() && !isFloat)
      parameters.emplace_back(key, value.AsReal());
    else
      parameters.emplace_back(key, value.AsText());
  }
  return parameters;
}

void FirebaseController::TrackEvent(const std::string& name, AnalyticData data) {
  // Works on the copy taken by value, so the caller's data stays as it was; an is_test set by the
  // caller is overwritten.
  data["is_test"] = "0";
  if (IsReady()) Guarded("analytics", [&] { Device::Analytics().LogEvent(name, ToParameters(data)); });
}

void FirebaseController::LogEvent(const std::string& name, const AnalyticsService::Parameters& parameters) {
  if (IsReady()) Device::Analytics().LogEvent(name, parameters);
}

void FirebaseController::SetUserProperty(const std::string& name, const std::string& value) {
  if (IsReady()) Device::Analytics().SetUserProperty(name, value);
}
