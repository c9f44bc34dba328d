#pragma once

#include "engine/object/Singleton.h"
#include "game/server/requests/APIBase.h"
#include "game/ui/messages/Failure.h"

// How a request is sent.
struct SendOptions {
  // An HTTP status, 0 if the answer is lost, 1996 without a login, 1997 without a token.
  Action<int64_t, const std::string&> onFailed;
  // The player waits for the answer: the screen is held until it comes, or nothing has moved for 20 s. If
  // none comes, or a no, and whoever asked shows nothing, the player is told.
  bool showIndicator = false;
};

// Sends requests to the game server; see APIRequest for how one is written. Every answer with a text arrives,
// successful or not: ask it. Exactly one of the two callbacks comes, later, unless its owner is gone. Until a
// login has succeeded only the login itself and questions about the country and the clock are let through.
//
// An answer is lost, too, once somebody else plays here, or the player with another saved game; and so is one
// that says only that the login is over. The server may have done what it was asked for: see ServerGift.
class APIHandler : public SingletonPersistent<APIHandler> {
 public:
  template <class Request>
  void Send(const Request& request, Action<const typename Request::Result&> onReply,
            SendOptions options = {}) {
    using Result = typename Request::Result;
    SendPost(request,
             {onReply.Owner().Get(),
              [onReply, options](const std::string& text) {
                Result result;
                if (!Read(result, FieldTableOf<Result>(), text))
                  return Fail(options, Failure::Refused, 0, "the login is over");
                if (result.IsSucessRequest()) return onReply(result);
                EndFailed(options, Failure::Refused, [&] { onReply(result); });
              }},
             options);
  }
  // For whoever needs no answer.
  void Send(const APIBase& request) { SendPost(request, {}, {}); }

  // While an answer is read: whether the login that it was asked with is still the newest.
  static bool IsOfThisLogin() { return isOfThisLogin; }

 private:
  static inline bool isOfThisLogin = true;
  void SendPost(const APIBase& request, Action<const std::string&> onText, SendOptions options);
  static void Fail(const SendOptions& options, Failure::Cause cause, int64_t code,
                   const std::string& message);
  static void EndFailed(const SendOptions& options, Failure::Cause cause, const Action<>& ending);
  // False if it says only that the login is over.
  static bool Read(APIResultBase& result, const FieldTable* fields, const std::string& text);
};
