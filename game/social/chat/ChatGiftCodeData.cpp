/*
 * Turns the reward text into items and tells whether a gift code can be claimed by the server's
 * clock.
 */
#include "game/social/chat/ChatGiftCodeData.h"

#include "game/core/TimeUtils.h"
#include "game/data/GameUtils.h"

std::vector<GameRewardItem> ChatGiftCodeData::GetListGameRewardItem() const {
  return GameUtils::GetRewardFromServer(reward);
}

bool ChatGiftCodeData::IsOpen() const {
  auto from = DateTime::Parse(time_from), to = DateTime::Parse(time_to);
  DateTime now = TimeUtils::GetStableServerTime();
  // A time that can't be parsed means closed, as does the exact moment of either end.
  return from && to && *from < now && now < *to;
}
