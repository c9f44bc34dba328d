#pragma once

#include "engine/object/Singleton.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/BoostType.h"

// Tells the running game when the free period of a booster begins or ends. Also knows which boosters the
// player may use, and notes those chosen for the next level.
class BoostManager : public SingletonPersistent<BoostManager> {
 public:
  void OnStart() override;
  void OnDestroy() override;

  // Watches the free periods, twice a second.
  void DoCheckFireEvent();
  void StopCheckCoroutine();

  static bool IsUnLock(BoostType type);

  // --- written in level_screens/start/BoosterButton.cpp
  static void OnUseOrUnUse(BoostType type, bool isUse, bool isUnlimit);

 private:
  void OnBoostUnlimitChange(BoostUnlimitChangeEvent) { DoCheckFireEvent(); }
  void OnBoostUnlimitGPChange(BoostUnlimitGPChangeEvent event);
  void CheckFireEvent();

  static constexpr BoostType kWatched[] = {BoostType::InstantCook, BoostType::DoubleCoin, BoostType::NoBurnt,
                                           BoostType::FreezeCombo, BoostType::InstantServe};
  bool reported_[5] = {};
  RoutineHandle checkCoroutine_;
};
