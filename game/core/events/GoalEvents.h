#pragma once

#include <string>

// Daily quests and daily happiness, and what was bought or claimed in the shop.

struct AdsRefreshTaskEvent {};
struct ClaimTaskEvent {};
struct CycleExpiredEvent {};
struct TaskDataChangeEvent {};
struct TaskExpiredEvent {};

struct BuyFailurePackEvent {
  int packId = 0;  // -1 when bought from its own row
};
// A purchase whose loyalty cards no reward box hands out.
struct BuyIAPSuccessEvent {
  std::string productId;
};
struct ClaimFreeGemInShop {};
struct CollectCupcakeEvent {};
struct EventPopupBuyEvent {
  int id = 0;
};

namespace DailyHappiness {

struct ClaimStageEvent {};
struct ClaimTaskEvent {};
struct CompleteAllTasksEvent {};
struct TimerOffCooldownEvent {
  int taskId = 0;
};

}  // namespace DailyHappiness
