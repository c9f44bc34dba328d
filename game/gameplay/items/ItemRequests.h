#pragma once

#include "game/core/events/LevelEvents.h"
#include "game/gameplay/ChangeStateItemData.h"
#include "game/gameplay/items/InteractItemBase.h"
#include "game/gameplay/items/ItemLooks.h"

// Items that work on others: an ingredient changes the dish on a plate, a tray puts a new plate out. They
// find each other by name: the one that is pressed asks, whoever listens under that name acts and answers.

// Adds itself to another item: the first place of the group `itemTarget` that is in one of the states it can
// change.
class InteractToChangeState : public InteractItemBase {
 public:
  std::string itemTarget;
  std::vector<GamePlay::ChangeStateItemData> listData;
  std::vector<std::string> animRequireToChangeState;  // its own states in which a press works; empty: any
  bool changeStateByCurrentAnim = false;              // offers only what belongs to its own state
  bool showTimerWhenChangeState = false, ignoreKillTimer = false;
  bool hideItemWhenChangeState = false, playAnimWhenChangeStateDone = false, checkMultiChild = false;
  std::string upgradeByConfig;
  std::vector<AnimByUpgradeInfor> animData;  // how it looks when it was taken
  OptionalRef<Node> itemHideWhenChangeState;
  float timeDelayClick = 0;

  void OnStart() override;
  void OnTouchButton() override;
  void OnResetLevel() override { CancelClickDelay(); }
  void CancelClickDelay() { tDelayClick_.Kill(); }

  FIELDS(InteractToChangeState, itemTarget, listData, animRequireToChangeState, changeStateByCurrentAnim,
         showTimerWhenChangeState, ignoreKillTimer, hideItemWhenChangeState, playAnimWhenChangeStateDone,
         checkMultiChild, upgradeByConfig, animData, itemHideWhenChangeState, timeDelayClick)

 private:
  void Ask();
  bool IsReady(std::vector<GamePlay::ChangeStateItemData>& offered) const;
  void OnDone(GamePlay::ChangeStateDoneEvent event);
  std::string itemFire_;
  Tween tDelayClick_;
};

// A place whose state others may change.
class ChangeStateItem : public Component {
 public:
  std::string GetCurrentState() const { return ItemState::Of(node()); }
  void ChangeItemTo(const std::string& animTo, bool showTimer);
};

// Stands on a group of such places and answers for them.
class InteractToChangeStateListener : public Component {
 public:
  void OnStart() override;

 private:
  void OnAction(GamePlay::InteractToChangeOtherItemEvent event);
};

// Puts a new item out: the first free place of the group `itemTarget`.
class InteractToCreatOtherItem : public InteractItemBase {
 public:
  std::string itemTarget;
  std::vector<std::string> currentAnimRequire;
  bool hideWhenCreatDone = false, playAnimWhenCreatDone = false, checkMultiChild = false;
  std::string upgradeByConfig;
  std::vector<AnimByUpgradeInfor> animData;

  void OnStart() override;
  void OnTouchButton() override;

  FIELDS(InteractToCreatOtherItem, itemTarget, currentAnimRequire, hideWhenCreatDone, playAnimWhenCreatDone,
         checkMultiChild, upgradeByConfig, animData)

 private:
  void OnCreatDone(GamePlay::CreatItemDoneEvent event);
  std::string itemFire_;
};

class InteractToCreatOtherItemListener : public Component {
 public:
  bool creatMultiChild = false;  // fills every free place at once
  void OnStart() override;
  FIELDS(InteractToCreatOtherItemListener, creatMultiChild)

 private:
  void OnAction(GamePlay::InteractToCreatOtherItemEvent event);
};

// While its node is shown another is hidden.
class HideOtherItemWhenActive : public Component {
 public:
  Ref<Node> itemHide;
  void OnEnable() override { Show(false); }
  void OnDisable() override { Show(true); }
  FIELDS(HideOtherItemWhenActive, itemHide)

 private:
  void Show(bool shown) {
    if (itemHide) itemHide->SetActive(shown);
  }
};
