/*
 * Shows one task with its reward and lets the player start and claim it. Starting opens a popup,
 * which reports back by an event with the task's id, and the row of that id claims at once; a long
 * wait is claimed by its own button instead. DailyHappinessManager pays, and the row then plays
 * the flight of the reward with touches blocked. Its arrival lifts the block and, if the day is
 * complete, tells the others.
 */
#include "game/goals/happiness/HappinessItem.h"

#include "game/core/EventManager.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/CurrencyManager.h"
#include "game/data/GameUtils.h"
#include "game/goals/happiness/DailyHappinessManager.h"
#include "game/goals/happiness/HappinessTasks.h"
#include "game/goals/happiness/UIDailyHappiness.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/rewards/EffectUtil.h"

namespace DailyHappiness {

COMPONENT(HappinessItem);

void HappinessItem::OnStart() {
  btnStart->AddListener({this, &HappinessItem::OnClickBtnStart});
  btnClaim->AddListener({this, &HappinessItem::Claim});
  EventManager::Subscribe(this, &HappinessItem::OnTaskDone);
}
void HappinessItem::Init(const TaskConfig& task) {
  task_ = task;
  // Which text is read aloud is chosen when the popup opens, so the row has one general line for
  // such tasks.
  I18nExtension::SetTextI18n(txtContent.Get(), task.type == TaskType::READ_ALOUD
                                                   ? "DailyHappiness/txt_read_aloud_task"
                                                   : "DailyHappiness/txt_content_" + std::to_string(task.id));
  if (!task.reward.empty()) {
    reward->SetSprite(task.reward[0].GetIconName());
    txtAmount->SetText(UIUtils::GetRewardText(task.reward[0].number, task.reward[0].type));
  }
  timer->format = &GameUtils::GetTimeStringFormat3;
  ShowButtons();
}

void HappinessItem::ShowButtons() {
  bool isLong = task_.type == TaskType::WAIT_LONG, isDone = DailyHappinessManager::IsClaimed(task_);
  // At most one of done, claim, start and timer is seen. IsWaiting notes the end of a wait, so a
  // long task that is just over gets the claim button here.
  bool isWaiting = isLong && !isDone && DailyHappinessManager::IsWaiting();
  bool canClaim = isLong && !isDone && DailyHappinessManager::HasWaited();
  btnDone->SetActive(isDone);
  btnClaim->node().SetActive(canClaim);
  btnStart->node().SetActive(!isDone && !canClaim && !isWaiting);
  timer->node().SetActive(isWaiting);
  if (isWaiting)
    timer->Begin(&DailyHappinessManager::GetTimeLeftWaitLongTask, {this, &HappinessItem::ShowButtons});
  else
    timer->Stop();
}

void HappinessItem::OnClickBtnStart() {
  auto setUp = [this](auto& popup) { popup.InitUI(task_); };
  switch (task_.type) {
    case TaskType::FILL_TEXT:
      return Popups::Open<UIFillTextTask>(setUp);
    case TaskType::READ_ALOUD:
      return Popups::Open<UIReadAloudTask>(setUp);
    case TaskType::WAIT_LONG:
      // The wait has to begin before the row is redrawn and the popup opens, as both read its
      // saved end.
      DailyHappinessManager::BeginWait(task_);
      ShowButtons();
      [[fallthrough]];
    case TaskType::WAIT:
      return Popups::Open<UIWaitTask>(setUp);
  }
}

void HappinessItem::OnTaskDone(TimerOffCooldownEvent event) {
  // The event carries only an id, and rows with another task ignore it.
  if (event.taskId == task_.id) Claim();
}

void HappinessItem::Claim() {
  // False on a second click, so nothing is played twice. True also means that the task has a
  // reward, which reward[0] below relies on.
  if (!DailyHappinessManager::Claim(task_)) return;
  AudioManager::Instance().PlayAudio(AudioConstant::Open_Gift);
  ShowButtons();
  UIDailyHappiness::Instance()->ShowPreventTouch();
  EffectUtil::CreatOneItemReward(task_.reward[0], &node(), &reward->node(),
                                 {this, &HappinessItem::OnRewardArrived});
  EventManager::Fire(ClaimTaskEvent{});
}

void HappinessItem::OnRewardArrived() {
  // Lifted before the event below, because DayStreakController answers that one with a block of
  // its own.
  UIDailyHappiness::Instance()->HidePreventTouch();
  CurrencyManager::RaiseCurrencyEvent();
  if (DailyHappinessManager::IsDayComplete()) EventManager::Fire(CompleteAllTasksEvent{});
}

}  // namespace DailyHappiness
