#pragma once

#include "game/gameplay/items/ItemState.h"
#include "game/gameplay/items/StateFlow.h"
#include "game/gameplay/items/TimerItem.h"

// An item's way to its timer: how long it cooks, what is heard, and where it smokes.
class ShowFoodTimer : public LevelComponent {
 public:
  std::string timeConfigItem;  // the upgrade that says how long; at once without one
  Ref<TimerItem> timer;
  OptionalRef<Node> fastCookAnim, objShowWhenCook, objShowWhenBurn;
  std::string soundCook, soundBurn;
  bool fireCookDoneEvent = false;

  void OnEnable() override;
  void OnDisable() override;
  float GetTimePlay() const;
  void Play(float time, Action<> onFinish);
  void PlayDoneStatus(Action<> onFinish) { timer->DoingDoneStatus(std::move(onFinish)); }
  void PlayDoneStatusTut(Action<> onFinish, float fillStart, float seconds) {
    timer->DoingDoneStatusTutBurn(std::move(onFinish), fillStart, seconds);
  }
  void ForceKill();
  void ShowStatusNoBurn() { timer->ShowStatusNoBurn(); }
  bool IsPlaying() const { return timer && timer->node().activeSelf(); }
  void PlayAnimFastCook();

  void PlaySoundCook();
  void StopSoundCook();
  void PlaySoundBurn();
  void ShowSmoke() { Show(objShowWhenCook, true); }
  void HideSmoke() { Show(objShowWhenCook, false); }
  void ShowSmokeBurn() { Show(objShowWhenBurn, true); }
  void HideSmokeBurn() { Show(objShowWhenBurn, false); }
  void OnResetLevel() override;

  FIELDS(ShowFoodTimer, timeConfigItem, timer, fastCookAnim, objShowWhenCook, objShowWhenBurn, soundCook,
         soundBurn, fireCookDoneEvent)

 private:
  static void Show(const Ref<Node>& part, bool shown);
};

// Takes an item from raw to cooked and, if it is left, to burnt.
class CookCycle : public LevelComponent {
 public:
  bool isGoBurn = false, isBurn = false;

  void OnEnable() override;
  void OnDisable() override;
  void OnPauseGame() override;
  void OnUnPause() override;
  void DoWorking();

 protected:
  ShowFoodTimer* Timer() const { return GetComponent<ShowFoodTimer>(); }
  const StateFlow* Flow() const { return GetComponent<StateFlow>(); }
  void SetNext();  // to the state that follows the present one

 private:
  void OnCooked();
  void StandReady();
  void OnLessonOver();
  void OnBurnt();
  void WaitToBurn();
  void OnSecondChanceAfterBurn(GamePlay::BuyNSCBurntCase);
};

// Starts when a press changes the item's state.
class ShowTimerWhenChangeState : public CookCycle {
 public:
  void SetUpAnimStart(const std::string& anim);
};

// Starts whenever the item is shown.
class ShowTimerWhenCreat : public CookCycle {
 public:
  void OnEnable() override;
  void DoWorkingToBurn(const std::string& animFrom, float fillStart, float timeToGoBurn);
};
