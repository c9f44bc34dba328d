/*
 * Builds the chat's requests: each struct picks a server action and its parameters, and APIHandler
 * sends it. Those derived from ChatRequest share the "chat/" path and name the team as their
 * topic, while the translation request goes its own way without a team. The type given as Reply
 * decides what the answer is read into, from a bare success to a record or a list of messages.
 */
#pragma once

#include "game/server/requests/APIBase.h"
#include "game/server/requests/RecordReply.h"
#include "game/social/chat/MsgChatData.h"

// What the game asks the server for the team's chat. New messages come over the socket.

struct ChatRequestTimeData {
  std::string heartTime;  // from when on the player may ask for lives again
  std::string boostCardTime, serverTime;
  FIELDS(ChatRequestTimeData, heartTime, boostCardTime, serverTime)
};

template <class Reply = APIResultBase>
struct ChatRequest : APIRequest<Reply> {
  ChatRequest(const char* action, int teamId, Json::Map more = {})
      : APIRequest<Reply>(std::string("chat/") + action, {{"type", "team"}, {"name", teamId}},
                          APIBase::Asker::Unnamed) {
    // These are added after the base has set its own, so an entry called "type" or "name" would
    // replace the team's. The map came by value and may be emptied here.
    for (auto& [name, value] : more) this->dictParams[name] = std::move(value);
  }
};

struct APIChatJoinTopic : ChatRequest<> {
  explicit APIChatJoinTopic(int teamId) : ChatRequest("chat_join_topic", teamId) {}
};
struct APIChatLeftTopic : ChatRequest<> {
  explicit APIChatLeftTopic(int teamId) : ChatRequest("chat_left_topic", teamId) {}
};

struct APIGetCurrentMessageResult : APIResultBase {
  MsgData msgData;

 protected:
  void ReadPayload() override;
};
struct APIGetCurrentMessage : ChatRequest<APIGetCurrentMessageResult> {
  explicit APIGetCurrentMessage(int teamId) : ChatRequest("chat_get_current_message", teamId) {}
};

struct APIChatSendMessage : ChatRequest<> {
  APIChatSendMessage(int teamId, const Json::Map& what);  // a text or a sticker
};
struct APIAskHeart : ChatRequest<> {
  explicit APIAskHeart(int teamId);
};
struct APIChatRequestTime : ChatRequest<RecordReply<ChatRequestTimeData>> {
  explicit APIChatRequestTime(int teamId) : ChatRequest("chat_user_request_time", teamId) {}
};
// The answer carries the request as a message, which GameSocketManager hands on in
// ChatAcceptItemEvent.
struct APIAcceptHeart : ChatRequest<RecordReply<MsgChatData>> {
  APIAcceptHeart(int teamId, int requestId)
      : ChatRequest("chat_accept_request_heart", teamId, {{"request_id", requestId}}) {}
};

struct APIGetTextTranslateResult : APIResultBase {
  std::string text;
  FIELDS(APIGetTextTranslateResult, text)
};
struct APIGetTranslate : APIRequest<APIGetTextTranslateResult> {
  APIGetTranslate(const std::string& text, const std::string& from, const std::string& to)
      : APIRequest("get_translate_text", {{"text", text}, {"from_language", from}, {"to_language", to}},
                   Asker::Unnamed) {}
};
