/*
 * A row that is given its task by Init and from then on sets its buttons and timer by that task
 * and by what DailyHappinessManager reports.
 */
#pragma once

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "game/core/events/GoalEvents.h"
#include "game/data/tables/TableDailyHappiness.h"
#include "game/ui/widgets/Countdown.h"

namespace DailyHappiness {

// A task of daily happiness in its row.
class HappinessItem : public Component {
 public:
  Ref<Text> txtContent, txtAmount;
  Ref<Image> reward;
  Ref<Button> btnStart, btnClaim;
  Ref<Node> btnDone;
  Ref<Countdown> timer;  // of the long wait

  void OnStart() override;
  void Init(const TaskConfig& task);

  FIELDS(HappinessItem, txtContent, txtAmount, reward, btnStart, btnClaim, btnDone, timer)

 private:
  void ShowButtons();
  void OnClickBtnStart();
  void OnTaskDone(TimerOffCooldownEvent event);
  void Claim();
  void OnRewardArrived();

  // A copy, since GetTasks returns its list by value and a reference into it would not last.
  TaskConfig task_;
};

}  // namespace DailyHappiness
