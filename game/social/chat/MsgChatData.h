#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/time/DateTime.h"
#include "game/server/requests/ServerRewards.h"
#include "game/social/MemberData.h"

// What a message in the team's chat is about.
enum class ChatKind {
  Text = -1,
  AskHeart,
  Sticker,
  AskCard,
  SentHeart,
  SentBooster,
  Joined,
  Left,
  NewRole,
  LeagueResult
};

struct TeamQuestResult {
  std::string league_status;  // UP, KEEP or DOWN
  int league_from = 0, league_to = 0, rank = 0;
  FIELDS(TeamQuestResult, league_status, league_from, league_to, rank)
};

// What messages about members carry besides.
struct DataUserChatExtention {
  MemberData user_received;  // a heart or a booster
  ServerRewards gift;
  int new_role = 0;
  TeamQuestResult team_quest_result;
  FIELDS(DataUserChatExtention, user_received, gift, new_role, team_quest_result)
};

// A message in the team's chat, or a request to its members. The fields bear the server's names.
struct MsgChatData {
  std::string translated_msg;  // kept on this device
  std::string msg;             // after help that failed: why
  int user_id = 0;             // who sent it
  std::string fullname;        // and what the sender was called then
  int avatar_id = 0;
  std::string avatar_url;
  int request_id = 0;   // its number in the chat
  int object_type = 0;  // the card that is asked for, a RewardType
  int request_type = -1;
  int request_number = 0;
  int accepted_number = 0;  // how many have helped
  std::string time_request, time_expired;
  std::vector<int> accepted_users;
  int sticker_cate = 0;  // 9999 for one of the ready-made messages
  int sticker_id = 0;
  int msg_error = 0;  // 1: the help was refused
  bool is_translated = false;
  int reward_type = 0;
  std::string topic_name;  // the team's number
  std::string topic_type;
  DataUserChatExtention dataExt;
  FIELDS(MsgChatData, translated_msg, msg, user_id, fullname, avatar_id, avatar_url, request_id, object_type,
         request_type, request_number, accepted_number, time_request, time_expired, accepted_users,
         sticker_cate, sticker_id, msg_error, is_translated, reward_type, topic_name, topic_type, dataExt)

  bool isInDoubt = false;  // written here, and nobody knows yet whether the team has it

  ChatKind Kind() const;  // unknown ones are texts
  bool IsMine() const;
  std::string GetFullName() const;  // fit to be shown
  DateTime GetTimeRequest() const;  // the earliest of all if it cannot be read
  DateTime GetExpiredTime() const;
  bool IsExpiredMsg() const;  // also one that never says when
  bool IsSameAs(const MsgChatData& other) const {
    return request_id == other.request_id && request_type == other.request_type;
  }
};
using MsgChatPtr = std::shared_ptr<MsgChatData>;

// The messages of a team, the newest last.
struct MsgData {
  std::vector<MsgChatPtr> msg_list;
  std::string type, name;
};
