/*
 * Posts requests and sorts out how each one ends. SendPost turns away what has no login or token,
 * holds the screen if asked to, and passes the text of a good reply to the callback that Send
 * builds in the header. That callback has Read fill the result, then calls the sender back.
 * EndFailed decides how a failure is told: through Failure::End if the player was waiting,
 * otherwise by noting the cause and running the ending.
 */
#include "game/server/requests/APIHandler.h"

#include <algorithm>
#include <optional>

#include "engine/data/Log.h"
#include "engine/data/SkipBadItems.h"
#include "engine/net/Http.h"
#include "engine/time/Time.h"
#include "game/data/DataLoginUtils.h"
#include "game/data/DataSyncUtils.h"
#include "game/server/account/APIServerManager.h"
#include "game/server/requests/APIConstants.h"
#include "game/ui/UIUtils.h"

static bool NeedsNoLogin(const std::string& path) {
  return path == "auth/user_login_by_device_id" || path == "auth/user_login_by_cloud_username" ||
         path == "player/utc" || path == "player/country";
}

// Whom an answer is for.
static std::pair<int, int> WhoPlays() {
  return {DataLoginUtils::SyncUserId(), DataSyncUtils::NumberOfSavedGame()};
}

bool APIHandler::Read(APIResultBase& result, const FieldTable* fields, const std::string& text) {
  SkipBadItems others;
  result.Parse(text);
  // An invalid token without success makes Send report a refusal instead of handing over the
  // result. With success 1 the same code is read like an ordinary answer.
  if (result.error_code == RESPONSE_ERROR_CODE::TOKEN_INVALID && !result.IsSucessRequest()) return false;
  try {
    // The record's address is that of its own class, whatever stands before its fields.
    if (fields && result.data.IsList() && fields->count)
      fields->fields[0].type->Read(fields->fields[0].In(dynamic_cast<void*>(&result)), result.data);
    else if (fields && result.data.IsMap())
      ReadFields(*fields, dynamic_cast<void*>(&result), result.data);
    // Comes after the fields, so an override finds them filled. It is skipped if reading them
    // threw.
    result.ReadPayload();
  } catch (const std::exception& error) {
    // What was filled before the error stays, and the answer still counts as read.
    Log::Error(std::string(fields ? fields->record : "reply") + " : " + error.what());
  }
  return true;
}

void APIHandler::EndFailed(const SendOptions& options, Failure::Cause cause, const Action<>& ending) {
  if (options.showIndicator) return Failure::End(cause, ending);
  // Noted before the ending runs, so a callback that looks at the cause finds this one.
  Failure::lastCause = cause;
  ending();
}

void APIHandler::Fail(const SendOptions& options, Failure::Cause cause, int64_t code,
                      const std::string& message) {
  EndFailed(options, cause, [&] { options.onFailed(code, message); });
}

// While the end of a request is told: since when the player has waited for it. What is asked then, to see
// what the server has done, makes no second wait of it.
static std::optional<double> waitsSince;
// Lives as long as the reply's callback. A request sent from inside it takes over the start of the
// wait, and the destructor clears that, so later requests count from their own sending.
struct EndOfWait {
  explicit EndOfWait(double since) { waitsSince = since; }
  ~EndOfWait() { waitsSince.reset(); }
};

void APIHandler::SendPost(const APIBase& apiBase, Action<const std::string&> onText, SendOptions options) {
  std::string path = apiBase.protocol();
  if (!APIServerManager::Instance().IsLoggedIn()) {
    if (!NeedsNoLogin(path))
      return Fail(options, Failure::NoAnswer, 1996, "Goi API khi chua login thanh cong");
  } else if (DataLoginUtils::SyncToken().empty()) {
    return Fail(options, Failure::NoAnswer, 1997, "DataLoginUtils.SyncToken empty");
  }

  apiBase.SetTimeStart();
  HttpRequest request;
  request.url = APIConstants::API_URL.empty() ? path : APIConstants::API_URL + "/" + path;
  request.method = "POST";
  request.body = apiBase.GetPostRequestString();
  request.headers = {{"Content-Type", "application/json; charset=utf-8"},
                     {"token", DataLoginUtils::SyncToken()}};
  static int sent = 0;
  std::string indicator = "request" + std::to_string(++sent);
  // Outside such a callback the wait starts now. Inside one it goes on: with a patience of 20 and
  // 12 s gone, the next request gets 8 s, and after 18 s it gets the least, 3.
  double since = waitsSince.value_or(Time::RealNow());
  if (options.showIndicator) {
    constexpr double kLeast = 3;
    constexpr float kForever = 3600;
    request.patience = std::max(kLeast, request.patience - (Time::RealNow() - since));
    request.connectionTimeout = request.patience;
    UIUtils::ShowLoadIndicator(kForever, {}, indicator);  // the answer ends it, or its failure
  }
  Http::Send(std::move(request),
             {this, [=, who = WhoPlays(), token = DataLoginUtils::SyncToken()](const HttpReply& reply) {
                if (options.showIndicator) UIUtils::HideLoadIndicator(indicator);
                // The token was copied at sending, so a newer login in between makes this false.
                // It is set before the callbacks, which may ask for it.
                isOfThisLogin = token == DataLoginUtils::SyncToken();
                std::optional<EndOfWait> end;
                if (options.showIndicator) end.emplace(since);
                // Player and saved game are compared with those at sending. The paths that need no
                // login are exempt, as a login may itself change who plays.
                if (who != WhoPlays() && !NeedsNoLogin(path))
                  options.onFailed(0, "who asked has left");
                else if (reply.IsOk() && !reply.body.empty())
                  onText(reply.body);
                else if (onText.IsOwnerGone())  // nobody waits any more
                  options.onFailed(reply.status, reply.error);
                else
                  Fail(options, reply.end == HttpEnd::Finished ? Failure::Refused : Failure::NoAnswer,
                       reply.status, reply.status ? reply.error : "unknown");
              }});
}
