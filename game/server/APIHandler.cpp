/*
 * Turns a request into an HTTP POST and its reply into a result object. The path is used three
 * times: to decide whether a login is needed, to complete the URL, and to choose the kind of
 * result in APIResultBase::_Parse.
 */
#include "game/server/APIHandler.h"

#include "engine/net/Http.h"
#include "game/server/APIConstants.h"
#include "game/server/APIServerManager.h"
#include "game/server/DataLoginUtils.h"

// Paths are compared whole, so a changed path in a request class has to be changed here too.
static bool NeedsNoLogin(const std::string& path) {
  return path == "auth/user_login_by_device_id" || path == "auth/user_login_by_cloud_username" ||
         path == "player/utc" || path == "player/country";
}

void APIHandler::SendPost(const APIBase& apiBase, OnSuccess onSuccess, OnFailed onFailed) {
  std::string path = apiBase.protocol();
  if (!APIServerManager::Instance().IsLoggedIn() && !NeedsNoLogin(path))
    return onFailed(1996, "Goi API khi chua login thanh cong");

  HttpRequest request;
  request.url = APIConstants::API_URL.empty() ? path : APIConstants::API_URL + "/" + path;
  request.method = "POST";
  request.body = apiBase.GetPostRequestString();
  request.headers = {{"Content-Type", "application/json; charset=utf-8"},
                     {"token", DataLoginUtils::SyncToken()}};
  // The path and both callbacks are copied into the handler, because they are locals of a call
  // that may be over when the reply comes.
  Http::Send(std::move(request), {this, [path, onSuccess, onFailed](const HttpReply& reply) {
                                    // An OK reply with an empty body also counts as failed, so
                                    // onFailed can be given a success status. Status 0 gets the
                                    // text "unknown" in place of the reply's own error.
                                    if (reply.IsOk() && !reply.body.empty())
                                      onSuccess(APIResultBase::_Parse(reply.body, path));
                                    else
                                      onFailed(reply.status, reply.status ? reply.error : "unknown");
                                  }});
}
