// What the remote values say of the game server, and where the player lives.
#include "engine/data/Log.h"
#include "engine/net/Http.h"
#include "game/core/AtStart.h"
#include "game/core/JsonUtils.h"
#include "game/core/OfDevice.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataUtils.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/FirebaseController.h"
#include "game/server/requests/APIConstants.h"
#include "game/server/requests/APIHandler.h"
#include "game/server/settings/APIProfile.h"

static constexpr const char* kServerKey = "api_config_LIVE";
static constexpr const char* kSavedServerKey = "remote_api_config";
OF_DEVICE(kSavedServerKey);
// On the game server, unless the remote values name a service for it.
static constexpr const char* kCountryAddress = "/json?fields=status,country,city,countryCode";

// The order matters: the lookup and InitAPIServerCfg both read apiServerConfig, so it is parsed
// first. The pointer passed on is null if no configuration has been parsed by then.
AT_START(FirebaseController::onRemoteValues.Add([] {
  FirebaseController& controller = FirebaseController::Instance();
  controller.ParseAPIServerCfg();
  controller.GetPlayerCountry();
  APIConstants::InitAPIServerCfg(controller.apiServerConfig.get());
}));

// Takes the server configuration from the remote value and falls back to the text saved on the
// device if parsing throws. If both fail, apiServerConfig stays as it was.
void FirebaseController::ParseAPIServerCfg() {
  try {
    std::string text = GetRemoteConfigValue(kServerKey);
    // An empty value is no error: the configuration stays as it was, and the saved text is not
    // tried either.
    if (text.empty()) return;
    apiServerConfig = std::make_shared<APIServerCfg>(JsonUtils::DeserializeObject<APIServerCfg>(text));
    // Saved only after parsing has succeeded, so a broken remote value can't overwrite the last
    // text that worked.
    DataUtils::SetString(kSavedServerKey, text);
  } catch (const std::exception& error) {
    Log::Error(std::string("ParseAPIServerCfg : ") + error.what());
    // Needs a try of its own: what is thrown inside a catch block is not caught by the try it
    // belongs to, and a bad saved text would otherwise escape to the caller.
    try {
      std::string saved = DataUtils::GetString(kSavedServerKey);
      if (!saved.empty())
        apiServerConfig = std::make_shared<APIServerCfg>(JsonUtils::DeserializeObject<APIServerCfg>(saved));
    } catch (const std::exception& error2) {
      Log::Error(std::string("ParseAPIServerCfg 222 : ") + error2.what());
    }
  }
}

// --- the player's country

void FirebaseController::GetPlayerCountry() {
  // A country that is already stored is not looked up again, and without a connection the lookup
  // waits for a later call.
  if (DataUtils::GetString("country").empty() && GameUtils::HasInternet()) StartRoutine(LookUpCountry());
}

// False unless the reply is a good one.
static bool KeepCountry(const std::string& text) {
  Json reply = Json::Parse(text);
  const Json* status = reply.Find("status");
  if (!status || status->AsText() != "success") return false;
  // A member that is absent or null leaves the stored value alone. The default address asks for
  // neither "timezone" nor "offset", so a reply without them does not wipe what is known.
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

// Runs as a coroutine: it sends the question, is suspended until the request ends, and then either
// keeps the reply or turns to the game server's own request.
Routine FirebaseController::LookUpCountry() {
  HttpRequest question;
  // Without a configuration, or with one that names no service, the default address is used. The
  // null check must come first.
  question.url = apiServerConfig && !apiServerConfig->api_get_country.empty()
                     ? apiServerConfig->api_get_country
                     : kCountryAddress;
  question.headers = {{"Accept", "application/json"}};
  HttpHandle request = Http::Send(question);
  // The handle is captured by value, so the check holds its own copy across the suspension.
  std::function<bool()> answered = [request] { return !request.IsRunning(); };
  co_await Until(answered);
  bool isKnown = false;
  try {
    const HttpReply* reply = request.Reply();
    // isKnown is still false after an exception, so an unreadable reply leads to the fallback
    // below just as a failed request does.
    isKnown = reply && reply->IsOk() && !reply->body.empty() && KeepCountry(reply->body);
  } catch (const std::exception& error) {
    Log::Error(std::string("IEGetPlayerCountry : ") + error.what());
  }
  // Stands outside the try so that every kind of failure gets here: no reply, an error status, an
  // empty body, a status other than "success", or an exception.
  if (!isKnown) GetPlayCountryFromServer();
}

void FirebaseController::GetPlayCountryFromServer() {
  APIHandler::Instance().Send(APIGetCountry(), {this, [](const APIGetCountryResult& reply) {
                                                  if (!reply.IsSucessRequest()) return;
                                                  // An empty field is skipped, so a partial answer
                                                  // fills in what it has and erases nothing.
                                                  if (!reply.country.empty())
                                                    DataLoginUtils::SetPlayerCountry(reply.country);
                                                  if (!reply.countryCode.empty())
                                                    DataLoginUtils::SetPlayerCountryCode(reply.countryCode);
                                                  if (!reply.city.empty())
                                                    DataLoginUtils::SetPlayerCity(reply.city);
                                                }});
}
