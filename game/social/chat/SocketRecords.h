/*
 * Describes what goes over the chat socket and what comes back. An outgoing event gathers named
 * fields in a Json map, while the results share a success flag and a text and add their own data
 * through FIELDS.
 */
#pragma once

#include <string>

#include "game/social/chat/ChatGiftCodeData.h"
#include "game/social/chat/ChatRequests.h"

// An event to send over the socket, by GameSocketManager::Emit: a subclass says its name.
class SocketBase {
 public:
  virtual ~SocketBase() = default;
  virtual std::string socketAction() const { return "socket_url_name"; }

  const Json& GetDataParams() const { return dataParams_; }
  // The field is assigned, not appended, so a name given twice keeps the later value.
  void AddField(std::string_view fieldName, Json fieldData) { dataParams_[fieldName] = std::move(fieldData); }

 private:
  // Starts as a map, so an event without fields still carries an empty map as its parameters.
  Json dataParams_ = Json::MakeMap();
};

// What a server with public rooms and gift codes answers over the socket. Ours has neither, and nobody
// listens.

struct GameSocketResultBase {
  // Only 1 counts as success in IsSuccess, so a record that was never filled reads as failed.
  int success = 0;
  std::string msg;
  FIELDS(GameSocketResultBase, success, msg)

  bool IsSuccess() const { return success == 1; }
};

struct SocketChatRequestTimeResult : GameSocketResultBase {
  ChatRequestTimeData data;
  FIELDS(SocketChatRequestTimeResult, data)
};

struct SocketCheckGiftCodeResult : GameSocketResultBase {
  struct Data {
    int can_claim = 0;
    FIELDS(Data, can_claim)
  } data;
  FIELDS(SocketCheckGiftCodeResult, data)
};

struct SocketCurrentMsgResult : GameSocketResultBase {
  struct Data {
    std::vector<MsgChatData> msg_list;
    std::string type;
    FIELDS(Data, msg_list, type)
  } data;
  FIELDS(SocketCurrentMsgResult, data)
};

struct SocketGetFreeGiftCodeResult : GameSocketResultBase {
  ChatGiftCodeData data;
  FIELDS(SocketGetFreeGiftCodeResult, data)
};

struct SocketGetRoomResult : GameSocketResultBase {
  struct Data {
    std::string globalRoomId, countryRoomId;
    int is_disable = 0;
    FIELDS(Data, globalRoomId, countryRoomId, is_disable)
  } data;
  FIELDS(SocketGetRoomResult, data)
};

struct SocketJoinRoomResult : GameSocketResultBase {
  struct Data {
    std::string name, type;
    FIELDS(Data, name, type)
  } data;
  FIELDS(SocketJoinRoomResult, data)
};
