#pragma once

#include "game/gameplay/ChangeStateItemData.h"
#include "game/gameplay/items/InteractItemBase.h"
#include "game/gameplay/items/ItemLooks.h"

// A machine that works for a while and then puts something out.
class ItemProducer : public LevelComponent {
 public:
  bool activeWhenStart = false;      // begins with the level, not with a press
  Ref<ActiveChildByUpgrade> target;  // the places for what it makes
  std::string upgradeByConfigName;   // its upgrade says how much it makes at once

  void OnEnable() override;
  void OnDisable() override;
  void OnPauseGame() override;
  void OnUnPause() override;
  void DoWorking();
  bool IsWorking() const { return isWorking_; }

  FIELDS(ItemProducer, activeWhenStart, target, upgradeByConfigName)

 protected:
  virtual void PutOut() = 0;

 private:
  void SetUpWhenStart();
  void HandleFinish();
  bool isWorking_ = false;
  float timePlay_ = 0;
};

// Fills free places.
class CreateOtherItemWhenChangeState : public ItemProducer {
 public:
  std::string foodCreat;              // announced for each one made
  bool ignoreCurrentMaxFood = false;  // always makes its whole number, wherever there is room
  FIELDS(CreateOtherItemWhenChangeState, foodCreat, ignoreCurrentMaxFood)

 protected:
  void PutOut() override;
};

// Fills free places, or adds to what stands there.
class InteractOtherItemWhenChangeState : public ItemProducer {
 public:
  std::vector<GamePlay::ChangeStateItemData> listChangeStateData;
  FIELDS(InteractOtherItemWhenChangeState, listChangeStateData)

 protected:
  void PutOut() override;
};

// A press on a pot starts its machines.
class InteractToCookSoup : public InteractItemBase {
 public:
  Ref<ItemProducer> soupMachine;
  OptionalRef<ItemProducer> soupMachine2;
  void OnTouchButton() override;
  FIELDS(InteractToCookSoup, soupMachine, soupMachine2)
};

// Makes one after another by itself until all places of its node are full, and goes on when one is taken.
class AutoCreatFoodInTime : public LevelComponent {
 public:
  std::string upgradeByConfigName;
  std::vector<Ref<Node>> places;  // all children if not given

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;
  void OnResetLevel() override { isWorking_ = false; }
  void DoWorking();
  bool CheckMaxItemCanCreat() const;

  FIELDS(AutoCreatFoodInTime, upgradeByConfigName, places)

 private:
  void HandleFinish();
  void OnStartLevel();
  bool isWorking_ = false, hasStarted_ = false;
};
