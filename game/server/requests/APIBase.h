#pragma once

#include <string>

#include "engine/data/Json.h"
#include "game/server/requests/APIResultBase.h"

// A request to the game server: a path and the fields of its body, in their order.
class APIBase {
 public:
  // With who asks (device, player, kind of login) before the fields, unless told otherwise.
  enum class Asker { Named, Unnamed };

  APIBase(std::string path, Json::Map fields, Asker asker = Asker::Named);

  const std::string& protocol() const { return protocol_; }
  std::string GetPostRequestString() const { return dictParams.Write(); }

  // By the sender, so that whoever keeps a request can tell how long it took.
  void SetTimeStart() const;
  float GetTimeElapsed() const;

  Json dictParams = Json::MakeMap();
  mutable float time_start = 0;  // seconds since the game's start

 private:
  std::string protocol_;
};

// Each request is a class of its own, which also says what the answer is. It stands beside the feature that
// sends it:
//
//   struct APIClaimGiftCodeResult : APIResultBase {
//     std::string reward;
//     FIELDS(APIClaimGiftCodeResult, reward)
//   };
//   struct APIClaimGiftCode : APIRequest<APIClaimGiftCodeResult> {
//     explicit APIClaimGiftCode(const std::string& code) : APIRequest("giftcode/claim", {{"code", code}}) {}
//   };
//   APIHandler::Instance().Send(APIClaimGiftCode(code), {this, &UIGiftCode::OnReply});
//
// The game server answers it in a file of tools/gameserver/families.
template <class Reply = APIResultBase>
class APIRequest : public APIBase {
 public:
  using Result = Reply;
  using APIBase::APIBase;
};
