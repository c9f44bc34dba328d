/*
 * Notes in the common data whether a free pack was given, under a key of popup and pack: popup 12
 * with pack 3 gives iaprw_12_3.
 */
#include "game/monetisation/offers/EventBuy2Get1Manager.h"

#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"

static std::string KeyOfFreePack(int eventId, int packId) {
  return "iaprw_" + std::to_string(eventId) + "_" + std::to_string(packId);
}

bool EventBuy2Get1Manager::IsClaimReward(int eventId, int packId) {
  return DataManager::Get().common.GetInt(KeyOfFreePack(eventId, packId), 0) == 1;
}
void EventBuy2Get1Manager::SetClaimRewardPack(int eventId, int packId) {
  DataManager::Get().common.SetInt(KeyOfFreePack(eventId, packId), 1);
}
