#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/effects/Puppet.h"
#include "game/core/events/BalanceEvents.h"
#include "game/core/events/LevelEvents.h"
#include "game/data/BoostType.h"

class BoosterController;

// Switches one booster on or off for the level. What is chosen counts at once; it is paid for when the level
// goes on.
class BoosterButton : public Component {
 public:
  BoostType type = BoostType::NoBurnt;
  Ref<Button> btnUse, btnLock;
  Ref<Image> imgUse, imgBoost;
  Ref<Node> lockRoot, unlockRoot, quantityRoot, unlimitRoot, iconCheck;
  Ref<Text> txtQuantity, txtUnlimit;
  Ref<Puppet> skeleton;
  std::string idleAnimName = "idle", useAnimName = "use";

  bool isUsing = false;
  bool isUsingBefore = false;  // works in the running level already
  bool hasUnlimit = false;
  bool autoUsed = false;  // on for as long as its free time runs
  bool isUnlock = false;
  Ref<BoosterController> parent;

  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override { unlimitTick_.Stop(); }
  void OnDestroy() override;

  // Without the check it is switched whether or not one is owned.
  void OnClickBtnUse(bool checkNumberBoost);

  FIELDS(BoosterButton, type, btnUse, btnLock, imgUse, imgBoost, lockRoot, unlockRoot, quantityRoot,
         unlimitRoot, iconCheck, txtQuantity, txtUnlimit, skeleton, idleAnimName, useAnimName)

 private:
  void SetUp();
  void CheckUnlimit();
  void UnlimitTick();
  void EndUnlimit();
  void ShowUsing(bool isOn);
  void ShowQuantity();
  void OpenBuyBoost();
  void OnClickBtnLock();
  void DropSelection();
  void OnBoostChange(BoostChangeEvent) { ShowQuantity(); }
  void OnBoostUnlimitChange(BoostUnlimitChangeEvent) { CheckUnlimit(); }
  void OnPauseContinue(GamePauseContinueEvent);
  void OnPauseQuit(GamePauseQuitEvent) { DropSelection(); }
  void OnLevelGoalQuit(LevelGoalQuit) { DropSelection(); }

  RoutineHandle unlimitTick_;
};
