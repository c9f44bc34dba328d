#pragma once

#include <string>
#include <vector>

#include "engine/data/Fields.h"
#include "game/data/RewardType.h"

// One reward: a kind and an amount, which is a number of seconds for the timed kinds.
struct GameRewardItem {
  RewardType type = RewardType::Coin;
  int number = 0;
  int percent = 0;
  int time = 0;
  int region_id = -1;  // whose coins are meant; -1: the newest region that the player has reached
  int rest_id = -1;
  int fashion_id = -1;
  int is_waiter_fashion = 0;
  std::vector<int> card_boosts;

  GameRewardItem() = default;
  GameRewardItem(RewardType type, int number, int percent = 0, int time = 0, int rest_id = -1,
                 int region_id = -1)
      : type(type), number(number), percent(percent), time(time), region_id(region_id), rest_id(rest_id) {}

  GameRewardItem Clone() const { return *this; }
  int CoinRegion() const;  // the region that gets the coins

  // The name of its sprite in the common atlas, or in the outfit atlas for an outfit. Empty for kinds without
  // one.
  std::string GetIconName() const;
  // The same for a kind alone; an outfit cannot be told apart and has none.
  static std::string GetIconName2(RewardType type, int region_id);

  FIELDS(GameRewardItem, type, number, percent, time, region_id, rest_id, fashion_id, is_waiter_fashion,
         card_boosts)
};

// The goods of one purchase.
struct GameRewards {
  std::vector<GameRewardItem> rewards;
  FIELDS(GameRewards, rewards)
};
