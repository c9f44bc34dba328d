/*
 * Declares the clock that ShowFoodTimer starts and stops. Cooking comes first through Doing, which
 * also sets the owner, and the burning bar or the icon may follow.
 */
#pragma once

#include "engine/canvas/Image.h"
#include "game/core/events/LevelEvents.h"
#include "game/gameplay/items/Kitchen.h"

class ShowFoodTimer;

// The small clock over an item: it fills while something cooks, then once more, in red, until it burns.
class TimerItem : public LevelComponent {
 public:
  // Doing fills the first and the burning calls fill the second, both without a check, so both
  // must be set.
  Ref<Image> fillNormal, fillDone;
  Ref<Node> bgTimerNormal, bgTimerDone, iconNoBurn;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

  void Doing(float time, ShowFoodTimer* showFoodTimer, Action<> onFinish);
  void DoingDoneStatus(Action<> onFinish);
  void DoingDoneStatusTutBurn(Action<> onFinish, float fillStart, float timeToGoBurn);
  void ShowStatusNoBurn();

  void OnPauseGame() override;
  void OnUnPause() override;
  void OnResetLevel() override;

  FIELDS(TimerItem, fillNormal, fillDone, bgTimerNormal, bgTimerDone, iconNoBurn)

 private:
  // None is for the icon that says nothing will burn.
  enum class Bar { Cooking, Burning, None };
  void ShowBar(Bar bar);
  void RunBurn(Action<> atEnd);
  void PlayAnimWarning();
  void CancelAnimWarning();
  void ReadBurnTime();
  void OnSecondChanceAfterTrash(GamePlay::BuyNSCTrashCase);
  void OnStageChange(GamePlay::ChangeStageEndlessEvent) { ReadBurnTime(); }

  // One tween serves both bars, so they cannot run side by side through it.
  Tween tweenDoing_, sequenceWarning_;
  Bar bar_ = Bar::None;
  // In seconds; replaced whenever the clock is enabled or the stage changes.
  float timeBurn_ = 15;
  Action<> actionFinishCookDone_;
  // Empty until the first call of Doing.
  Ref<ShowFoodTimer> owner_;
  Vec3 startScale_{1, 1, 1};
};
