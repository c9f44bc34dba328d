#include "game/data/analytics/FirebaseController.h"

#include "engine/data/Log.h"
#include "engine/device/Device.h"
#include "engine/device/RemoteConfigService.h"
#include "engine/net/Http.h"
#include "engine/time/Tween.h"
#include "game/core/JsonUtils.h"
#include "game/core/OfDevice.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/AdsConfig.h"
#include "game/data/tables/TableManager.h"
#include "game/gameplay/GameSupport.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/server/requests/APIHandler.h"
#include "game/server/settings/APIProfile.h"
#include "game/start/DownloadData.h"

COMPONENT(FirebaseController);

static constexpr double kLongestWait = 5, kBeforeData = 0.1;
static constexpr const char* kServerKey = "api_config_LIVE";
static constexpr const char* kSavedServerKey = "remote_api_config";
OF_DEVICE(kSavedServerKey);
// On the game server, unless the remote values name a service for it.
static constexpr const char* kCountryAddress = "/json?fields=status,country,city,countryCode";

void FirebaseController::OnStart() {
  // What the last answer said holds until the next one, and if none comes.
  TableManager::Instance().tableAds->TryParseAdsConfig();
  if (!GameUtils::HasInternet() || GameSupport::IsFirstTimePlay()) {
    Log::Info("No internet on start init firebase");
    StartRoutine(InitDownloadData(kBeforeData));
    InitializeFirebase();
    return;
  }
  Log::Info("Has internet on start init firebase");
  InitializeFirebase();
  Tween::Delay(this, kLongestWait, [this] { StartRoutine(InitDownloadData(kBeforeData)); }).UseRealTime();
}

Routine FirebaseController::InitDownloadData(double delay) {
  co_await Seconds(delay);
  if (isCallDownloadData) co_return;
  isCallDownloadData = true;
  DownloadData::Instance().OnCheckDownloadResource();
}

void FirebaseController::InitializeFirebase() {
  if (firebaseInitialized || firebaseIniting) return;
  firebaseIniting = true;
  try {
    Device::RemoteConfig().CheckDependencies({this, &FirebaseController::OnDependenciesChecked});
  } catch (const std::exception&) {
    firebaseIniting = false;
  }
}

void FirebaseController::OnDependenciesChecked(bool areAvailable) {
  firebaseIniting = false;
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

void FirebaseController::OnFetchDataComplete() {
  // The content step comes a moment later, so that the server's settings are in place for all that follows
  // from it.
  StartRoutine(InitDownloadData(kBeforeData));
  TableManager::Instance().tableAds->TryParseAdsConfig();
  AllAdsManager::Instance().DoStart();
  ParseAPIServerCfg();
  GetPlayerCountry();
  Log::Info("OnFetchDataComplete");
  APIConstants::InitAPIServerCfg(apiServerConfig ? &*apiServerConfig : nullptr);
}

std::string FirebaseController::GetRemoteConfigValue(const std::string& key) {
  return Device::RemoteConfig().Text(key);
}

void FirebaseController::ParseAPIServerCfg() {
  try {
    std::string text = GetRemoteConfigValue(kServerKey);
    if (text.empty()) return;
    apiServerConfig = JsonUtils::DeserializeObject<APIServerCfg>(text);
    DataUtils::SetString(kSavedServerKey, text);
  } catch (const std::exception& error) {
    Log::Error(std::string("ParseAPIServerCfg : ") + error.what());
    try {
      std::string saved = DataUtils::GetString(kSavedServerKey);
      if (!saved.empty()) apiServerConfig = JsonUtils::DeserializeObject<APIServerCfg>(saved);
    } catch (const std::exception& error2) {
      Log::Error(std::string("ParseAPIServerCfg 222 : ") + error2.what());
    }
  }
}

// --- the player's country

void FirebaseController::GetPlayerCountry() {
  if (DataUtils::GetString("country").empty() && GameUtils::HasInternet()) StartRoutine(LookUpCountry());
}

// False unless the reply is a good one.
static bool KeepCountry(const std::string& text) {
  Json reply = Json::Parse(text);
  const Json* status = reply.Find("status");
  if (!status || status->AsText() != "success") return false;
  auto keep = [&](const char* name, void (*set)(const std::string&)) {
    if (const Json* value = reply.Find(name); value && !value->IsNull()) set(value->AsText());
  };
  keep("country", &DataLoginUtils::SetPlayerCountry);
  keep("countryCode", &DataLoginUtils::SetPlayerCountryCode);
  keep("timezone", &DataLoginUtils::SetPlayerTimeZone);
  keep("city", &DataLoginUtils::SetPlayerCity);
  keep("offset", &DataLoginUtils::SetPlayerTimeOffset);
  return true;
}

Routine FirebaseController::LookUpCountry() {
  HttpRequest question;
  question.url = apiServerConfig && !apiServerConfig->api_get_country.empty()
                     ? apiServerConfig->api_get_country
                     : kCountryAddress;
  question.headers = {{"Accept", "application/json"}};
  HttpHandle request = Http::Send(question);
  std::function<bool()> answered = [request] { return !request.IsRunning(); };
  co_await Until(answered);
  bool isKnown = false;
  try {
    const HttpReply* reply = request.Reply();
    isKnown = reply && reply->IsOk() && !reply->body.empty() && KeepCountry(reply->body);
  } catch (const std::exception& error) {
    Log::Error(std::string("IEGetPlayerCountry : ") + error.what());
  }
  if (!isKnown) GetPlayCountryFromServer();
}

void FirebaseController::GetPlayCountryFromServer() {
  APIHandler::Instance().Send(APIGetCountry(), {this, [](const APIGetCountryResult& reply) {
                                                  if (!reply.IsSucessRequest()) return;
                                                  if (!reply.country.empty())
                                                    DataLoginUtils::SetPlayerCountry(reply.country);
                                                  if (!reply.countryCode.empty())
                                                    DataLoginUtils::SetPlayerCountryCode(reply.countryCode);
                                                  if (!reply.city.empty())
                                                    DataLoginUtils::SetPlayerCity(reply.city);
                                                }});
}

// --- analytics

bool FirebaseController::IsReady() {
  if (!firebaseInitialized) InitializeFirebase();
  return firebaseInitialized;
}

// 32-bit integers and doubles stay numbers; floats and longer integers go out as text.
static AnalyticsService::Parameters ToParameters(const AnalyticData& data) {
  AnalyticsService::Parameters parameters;
  for (const auto& [key, value] : data.Entries()) {
    bool isFloat = value.IsReal() && value == Json(static_cast<float>(value.AsReal()));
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
  data["is_test"] = "0";
  if (IsReady()) Guarded("analytics", [&] { Device::Analytics().LogEvent(name, ToParameters(data)); });
}

void FirebaseController::LogEvent(const std::string& name, const AnalyticsService::Parameters& parameters) {
  if (IsReady()) Device::Analytics().LogEvent(name, parameters);
}

void FirebaseController::SetUserProperty(const std::string& name, const std::string& value) {
  if (IsReady()) Device::Analytics().SetUserProperty(name, value);
}
