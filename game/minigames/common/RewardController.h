#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/object/Singleton.h"
#include "game/ui/rewards/RewardBubble.h"

// The bar under the board: how far the run's score is from the next milestone, and what the last and the next
// one pay.
class RewardController : public SingletonOnce<RewardController> {
 public:
  Ref<Image> imgProcess;
  Ref<Node> flagCurrentScore;
  Ref<Text> txtCurrentScore, txtCurentGoal;
  Ref<Button> btnSmallGift, btnBigGift;
  Ref<RewardBubble> rewardBubble;
  int currentStage = -1;  // the last milestone reached; -1: none
  int keptStage = -1;     // one that stays reached, whatever the score falls to

  void OnStart() override;
  void SetUpUI(int score);

  FIELDS(RewardController, imgProcess, flagCurrentScore, txtCurrentScore, txtCurentGoal, btnSmallGift,
         btnBigGift, rewardBubble)

 private:
  int NextStage() const;
  void ToggleBubble(const Button& gift, int milestone);
};
