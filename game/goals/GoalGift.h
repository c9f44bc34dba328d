#pragma once

#include <vector>

#include "engine/canvas/Button.h"
#include "engine/canvas/Text.h"
#include "game/ui/rewards/RewardBubble.h"

// A gift on a bar of goals. A tap tells what it holds.
class GoalGift : public Component {
 public:
  Ref<Button> btnGift;
  Ref<Text> txtGift;

  void OnStart() override { btnGift->AddListener({this, &GoalGift::OnClickBtnGift}); }
  // A gift that was taken is not shown.
  void Init(std::vector<GameRewardItem> rewards, RewardBubble* bubble, bool isTaken);

  FIELDS(GoalGift, btnGift, txtGift)

 private:
  void OnClickBtnGift();

  std::vector<GameRewardItem> rewards_;
  Ref<RewardBubble> bubble_;
};
