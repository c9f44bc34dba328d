/*
 * Holds back paid goods whose event has no time left, and grants them once it has. KeepBack adds
 * them to counters in the saved game, and HandOver empties a counter when its event is on. Both go
 * by the same table, so an amount is kept and paid out under one key.
 */
#include "game/events/OwedGoods.h"

#include <algorithm>

#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/analytics/GameAnalytics.h"
#include "game/events/stages/ocean/OceanAPIManager.h"
#include "game/events/stages/tours/EventTulipAPIManager.h"
#include "game/events/stages/tours/EventWTManagers.h"

namespace {

struct Good {
  RewardType type;
  const char* key;  // of how much is owed
  int (*secondsToPlay)();
};
constexpr Good kGoods[] = {
    {RewardType::SEASHELL, "shell_owed", &EventOcean::API::APIManager::GetEventTimeLeft},
    {RewardType::FISH_CARD, "fish_owed", &EventOcean::API::APIManager::GetEventTimeLeft},
    {RewardType::HEART_WT, "wt_heart_owed", &EventWT::EventManagers::GetTimeRemainEvent},
    {RewardType::HEART_TULIP, "tulip_heart_owed", &EventTulip::APIManager::GetTimeRemainEvent},
};

DataCommon& Saved() { return DataManager::Get().common; }

}  // namespace

std::vector<GameRewardItem> OwedGoods::KeepBack(const std::vector<GameRewardItem>& paid) {
  std::vector<GameRewardItem> due;
  for (const GameRewardItem& reward : paid) {
    const Good* good = std::ranges::find(kGoods, reward.type, &Good::type);
    // Rewards of a type that is not in the table are passed on as they are.
    if (good == std::end(kGoods) || good->secondsToPlay() > 0)
      due.push_back(reward);
    else
      Saved().SetInt(good->key, Sum(Saved().GetInt(good->key), reward.number));
  }
  return due;
}

void OwedGoods::HandOver() {
  for (const Good& good : kGoods) {
    if (good.secondsToPlay() < 1) continue;
    int owed = Saved().GetInt(good.key);
    if (owed < 1) continue;
    // Set to zero before the grant, so that a HandOver begun from within it would find nothing
    // left to pay.
    Saved().SetInt(good.key, 0);
    GameUtils::SaveGameRewardItem({good.type, owed}, true, {{"change_type", "PAID_EARLIER"}},
                                  GATrackingItemType::IAP);
  }
}
