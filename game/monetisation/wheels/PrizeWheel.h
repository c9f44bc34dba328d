#pragma once

#include <vector>

#include "engine/canvas/Button.h"
#include "engine/time/Tween.h"
#include "game/core/device/AnalyticData.h"
#include "game/monetisation/wheels/OwedTurn.h"
#include "game/monetisation/wheels/SpinItem.h"
#include "game/ui/rewards/GameRewardArrow.h"

// A wheel with a prize on each slice. It turns until the drawn one lies under the arrow, gives what is there,
// and shows it until the player has collected it. Its screen decides who may turn it, and for what.
class PrizeWheel : public Component {
 public:
  std::vector<Ref<SpinItem>> listRewardUI;  // one on each slice, clockwise from the top
  Ref<Node> wheel, light1, light2, arrow, rewardBg, txtJackPot;
  Ref<GameRewardArrow> gameReward;
  Ref<Button> btnCollect;
  float seconds = 2.87f;  // of a turn

  void OnStart() override;
  // One list of rewards for each slice.
  void SetPrizes(std::vector<std::vector<GameRewardItem>> prizes);

  // The slice on which a number falls, given the highest number of each in rising order; -1 when it lies
  // beyond them all.
  static int IndexOf(const std::vector<int>& bounds, int number);

  // Price and prize change hands when the wheel has stopped.
  void Turn(int slot, int turns, OwedTurn turn, Action<> onStopped = {}, Action<> onCollected = {});
  bool isSpining() const { return isTurning_; }

  FIELDS(PrizeWheel, listRewardUI, wheel, light1, light2, arrow, rewardBg, txtJackPot, gameReward, btnCollect,
         seconds)

 private:
  float AnglePerItem() const { return 360.f / static_cast<float>(listRewardUI.size()); }
  void Blink();
  void GivePrize();
  void OnClickBtnCollect();
  void ShowSlices();

  std::vector<std::vector<GameRewardItem>> prizes_;
  Action<> onStopped_, onCollected_;
  Tween blinking_;
  bool isTurning_ = false;
};
