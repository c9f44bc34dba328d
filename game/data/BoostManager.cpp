/*
 * Checks the watched boosters on a repeating timer and fires an event when a free period begins or
 * ends. The last reported state of each is kept in reported_, so an unchanged one stays quiet. A
 * change of the free periods asks for the watch again, which starts it only if it is not running.
 */
#include "game/data/BoostManager.h"

#include <iterator>

#include "engine/data/Log.h"
#include "game/core/EventManager.h"
#include "game/core/TimerExtensions.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableBooster.h"

COMPONENT(BoostManager);

void BoostManager::OnStart() {
  DoCheckFireEvent();
  EventManager::Subscribe(this, &BoostManager::OnBoostUnlimitChange);
  EventManager::Subscribe(this, &BoostManager::OnBoostUnlimitGPChange);
}
void BoostManager::OnDestroy() { StopCheckCoroutine(); }
void BoostManager::OnBoostUnlimitGPChange(BoostUnlimitGPChangeEvent event) {
  Log::Error("BoostUnlimitGPChangeEvent : " + ToString(event.boostType));
}

void BoostManager::DoCheckFireEvent() {
  if (!checkCoroutine_.IsRunning())
    checkCoroutine_ =
        TimerExtensions::InvokeRepeatingSafe(this, {this, &BoostManager::CheckFireEvent}, 0, 0.5);
}
void BoostManager::StopCheckCoroutine() { checkCoroutine_.Stop(); }

void BoostManager::CheckFireEvent() {
  for (size_t i = 0; i < std::size(kWatched); ++i) {
    bool isRunning = CurrencyManager::GetBoosterUnlimit(kWatched[i]) > 0;
    // The flags start as false, so a period already running at the start is announced by the first
    // check.
    if (isRunning == reported_[i]) continue;
    reported_[i] = isRunning;
    EventManager::Fire(BoostUnlimitGPChangeEvent{kWatched[i], isRunning});
  }
}

bool BoostManager::IsUnLock(BoostType type) {
  const BoostData* row = TableBooster::Get().GetBoostData(type);
  // With unlockAtLvl at 5 a hotel level of 4 is enough. A kind without a row in the table stays
  // locked.
  return row && GameUtils::RestIsUnlock(row->restId) &&
         DataManager::Get().GetHotelLevel(row->restId) >= row->unlockAtLvl - 1;
}
