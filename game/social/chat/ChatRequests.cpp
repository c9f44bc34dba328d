/*
 * Reads the chat history out of a reply and builds the requests that send a message or ask for a
 * heart.
 */
#include "game/social/chat/ChatRequests.h"

#include "game/data/DataLoginUtils.h"

void APIGetCurrentMessageResult::ReadPayload() {
  if (const Json* type = data.Find("type")) msgData.type = type->AsText();
  if (const Json* name = data.Find("name")) msgData.name = name->AsText();
  const Json* list = data.Find("msg_list");
  // Without a proper list the type and name are kept and no messages are added.
  if (!list || !list->IsList()) return;
  auto messages = FromJson<std::vector<MsgChatData>>(*list);
  for (MsgChatData& message : messages)
    msgData.msg_list.push_back(std::make_shared<MsgChatData>(std::move(message)));
}

APIChatSendMessage::APIChatSendMessage(int teamId, const Json::Map& what)
    : ChatRequest("chat_message_to_topic", teamId) {
  // The first entry names the kind of request, so what must not be empty.
  dictParams["request_type"] = what.front().second;
  dictParams["user_id"] = DataLoginUtils::SyncUserId();
  dictParams["fullname"] = DataLoginUtils::SyncFullName();
  dictParams["avatar_id"] = DataLoginUtils::AvatarId();
  dictParams["avatar_url"] = DataLoginUtils::FaceBookAvatarUrl();
  // Copied last: an entry named like one of the sender's fields above replaces it.
  for (const auto& [name, value] : what) dictParams[name] = value;
}

APIAskHeart::APIAskHeart(int teamId)
    : ChatRequest("chat_send_request_heart", teamId, {{"reward_type", static_cast<int>(RewardType::HEART)}}) {
}
