#pragma once

#include "game/core/events/GoalEvents.h"
#include "game/goals/GoalGift.h"
#include "game/ui/widgets/Countdown.h"
#include "game/ui/widgets/MilestoneBar.h"

// The bar above the quests of the day: a point for each quest done, gifts on the way, and the time until it
// begins anew.
class SegmentController : public Component {
 public:
  Ref<MilestoneBar> bar;
  Ref<Node> giftParent;
  Ref<Text> txtScore;
  Ref<RewardBubble> rewardBubble;
  Ref<Countdown> timerController;

  void OnStart() override;
  void RefreshUI();

  FIELDS(SegmentController, bar, giftParent, txtScore, rewardBubble, timerController)

 private:
  void OnTaskClaimed(ClaimTaskEvent);
  void OnCycleExpire(CycleExpiredEvent) { RefreshUI(); }
  void InitGifts();
  void ShowScore(float seconds);

  int shownStage_ = 0;
};
