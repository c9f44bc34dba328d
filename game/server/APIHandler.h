#pragma once

#include "engine/object/Singleton.h"
#include "game/server/APIBase.h"
#include "game/server/APIResultBase.h"

// Sends requests to the game server. Exactly one of the two callbacks comes, later. Until a login has
// succeeded only the login itself and questions about the country are let through.
class APIHandler : public SingletonPersistent<APIHandler> {
 public:
  using OnSuccess = Action<std::shared_ptr<APIResultBase>>;
  using OnFailed =
      Action<int64_t, const std::string&>;  // an HTTP status, 0 without an answer, 1996 without a login

  void SendPost(const APIBase& apiBase, OnSuccess onSuccess, OnFailed onFailed = {});
};
