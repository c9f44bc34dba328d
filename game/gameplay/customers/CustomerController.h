#pragma once

#include "game/gameplay/OrderPlan.h"
#include "game/gameplay/customers/CharacterBase.h"
#include "game/gameplay/customers/OrderPanel.h"

// A customer: walks in, waits with its order, and leaves happy or angry.
class CustomerController : public CharacterBase {
 public:
  Ref<OrderPanel> bubble;
  std::string soundHappy, soundAngry;
  FoodOrder dataBaseFood;  // what it still waits for
  int indexPosOrder = -1;
  bool isCusTut = false;  // belongs to a lesson and is not counted
  bool isMissOrder = false;

  void OnCreate() override;
  void OnDisable() override;
  void OnPauseGame() override;
  void OnUnPause() override;

  void SetUpCus(FoodOrder order, int position, int layer);
  void ShowOrder();
  void GoOut();
  void DestroyCus();

  bool IsNotHaveFood() const { return dataBaseFood.empty(); }
  // One dish of its order arrives; returns where it lands.
  Vec3 SetStatusServeDone(const std::string& foodName);
  void SetStatusMissOrder();
  void OnUsingGroceries();
  void OnUsingPudding();
  void OnUsingPuddingTimeOver();

  void PlaySoundHappy();
  void PlaySoundAngry();
  void StopSoundAngry();

  FIELDS(CustomerController, bubble, soundHappy, soundAngry)

 private:
  void LeaveAfter(float seconds, Tween& tween, Action<> then);
  void CountDone();
  void AddCoinServeFood(const std::string& foodName);
  void AddCoinTip();
  void CheckToAddSmile();

  Tween tweenOrderDone_, tweenMissOrder_, tweenHideBubble_;
};
