#pragma once

#include <string>
#include <vector>

#include "game/data/GameRewardItem.h"

// A gift code that is offered in the chat to the first who claim it.
struct ChatGiftCodeData {
  std::string reward;  // a list of rewards
  std::string time_from, time_to;
  std::string giftcode;
  int max_users = 0, used_user = 0;
  std::string event_code;
  int gift_code_type = 0;  // 1: the code itself is shown
  FIELDS(ChatGiftCodeData, reward, time_from, time_to, giftcode, max_users, used_user, event_code,
         gift_code_type)

  std::vector<GameRewardItem> GetListGameRewardItem() const;
  int ClaimsLeft() const { return max_users - used_user; }
  bool IsOpen() const;  // now
};
