#pragma once

#include "game/core/events/GoalEvents.h"
#include "game/goals/GoalGift.h"
#include "game/ui/widgets/MilestoneBar.h"

namespace DailyHappiness {

// The days of the current stage, with a gift for each.
class DayStreakController : public Component {
 public:
  Ref<MilestoneBar> bar;
  Ref<RewardBubble> rewardBubble;

  void OnStart() override;
  void InitUI();

  FIELDS(DayStreakController, bar, rewardBubble)

 private:
  void OnCompleteAllTasks(CompleteAllTasksEvent);
  void ShowGift();
};

}  // namespace DailyHappiness
