#pragma once

#include "engine/object/Listeners.h"

// Packs of the shop of which a third one is free while a popup of the server says so.
class EventBuy2Get1Manager {
 public:
  // Whether the free one was given.
  static bool IsClaimReward(int eventId, int packId);
  static void SetClaimRewardPack(int eventId, int packId);
};

// Hears each second how long the sale goes on; -1 when it has ended.
struct EventDispatcher {
  static inline Listeners<int> onBuy2Get1Update;
};
