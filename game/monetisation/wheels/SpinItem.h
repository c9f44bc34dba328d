#pragma once

#include <vector>

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/data/GameRewardItem.h"

// What lies on one slice of a prize wheel. More than one reward is the jackpot.
class SpinItem : public Component {
 public:
  Ref<Image> iconRewardNormal;
  Ref<Node> iconJackpot;
  Ref<Text> txtNumReward;
  float timeDelayPerItem = 0.03f;

  void InitData(const std::vector<GameRewardItem>& rewards, int index);
  void PopIn();

  FIELDS(SpinItem, iconRewardNormal, iconJackpot, txtNumReward, timeDelayPerItem)

 private:
  int index_ = 0;
};
