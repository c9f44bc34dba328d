/*
 * Interprets a message's raw server fields, using the present login for what is the player's own
 * and the server's time for expiry.
 */
#include "game/social/chat/MsgChatData.h"

#include <algorithm>

#include "game/core/TimeUtils.h"
#include "game/data/DataLoginUtils.h"
#include "game/social/OthersText.h"

ChatKind MsgChatData::Kind() const {
  // LeagueResult is 8, so 0 to 8 are cast, while -1 and 9 become Text. A kind added behind it
  // needs this bound moved.
  return request_type >= 0 && request_type <= static_cast<int>(ChatKind::LeagueResult)
             ? static_cast<ChatKind>(request_type)
             : ChatKind::Text;
}

bool MsgChatData::IsMine() const { return user_id == DataLoginUtils::SyncUserId(); }
std::string MsgChatData::GetFullName() const {
  return WholeName(IsMine() ? DataLoginUtils::SyncFullName() : fullname);
}

DateTime MsgChatData::GetTimeRequest() const { return DateTime::Parse(time_request).value_or(DateTime()); }
DateTime MsgChatData::GetExpiredTime() const { return DateTime::Parse(time_expired).value_or(DateTime()); }
bool MsgChatData::IsExpiredMsg() const {
  return GetExpiredTime().SecondsSince(TimeUtils::GetStableServerTime()) <= 0;
}
