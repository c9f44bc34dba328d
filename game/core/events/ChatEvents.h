#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/time/DateTime.h"

// The team's chat, and the profiles of other players.

struct ChatGiftCodeData;
struct MsgChatData;

struct ChatAcceptItemEvent {
  std::shared_ptr<MsgChatData> data;
};
struct ChatCheckGiftCodeEvent {
  bool canClaim = false;
};
struct ChatGetCurrentMsgEvent {
  std::vector<std::shared_ptr<MsgChatData>> data;  // the newest last
  std::string type;
  std::string name;
};
struct ChatGetGiftCodeEvent {
  std::shared_ptr<ChatGiftCodeData> giftCodeData;
};
struct ChatGetTimeEvent {
  DateTime timeAskHeart;
  DateTime boostCardTime;
  DateTime timeServer;
};
struct ChatHasRequestRemoveEvent {
  std::vector<int> listRemoveIds;
  std::string type;
};
struct ChatNewMsgEvent {
  std::shared_ptr<MsgChatData> data;
  std::string topic_type;
};
struct ChatNewMsgReadEvent {
  std::shared_ptr<MsgChatData> data;  // none when the chat was left
  std::string topic_type;
};
struct ChatNewMsgWhenShowChatEvent {
  std::shared_ptr<MsgChatData> data;
  std::string topic_type;
};

// A request for players' profiles has ended, well or not.
struct MemberDataLoaded {};
