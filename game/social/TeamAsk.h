#pragma once

#include "engine/data/Log.h"
#include "game/server/requests/APIHandler.h"

// How the managers of teams and of their quests ask the server.
namespace Social {

inline Action<int64_t, const std::string&> Failed(const std::string& name, const Action<>& then) {
  return [=](int64_t code, const std::string& msg) {
    Log::Error("---- " + name + " Failed -- responseCode " + std::to_string(code) + " -- msg: " + msg);
    then();
  };
}

// `keep` stores what the answer brought; false when that is missing. `ending` is told true for a yes.
template <class Request, class Keep>
void Ask(const Request& request, const std::string& name, const Action<bool>& ending, const Keep& keep,
         bool showIndicator = false) {
  APIHandler::Instance().Send(
      request, [=](const typename Request::Result& reply) { ending(reply.IsSucessRequest() && keep(reply)); },
      {.onFailed = Failed(name, [=] { ending(false); }), .showIndicator = showIndicator});
}

}  // namespace Social
