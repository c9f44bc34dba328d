/*
 * Runs a short task against a countdown of one-second ticks and reports once whether it was done.
 * InitRandomPopup draws the task and starts UpdateUI, which marks it done when the time is up and
 * closes the popup two ticks later. A written line of fitting length marks it done sooner through
 * OnTyped. The countdown, a tap and a failed draw all end in OnClickBtnClose.
 */
#include "game/monetisation/adverts/UIHappiness.h"

#include <algorithm>

#include "engine/data/Unicode.h"
#include "game/core/TimerExtensions.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableAdRewards.h"
#include "game/monetisation/adverts/HappinessManager.h"
#include "game/ui/resources/AudioManager.h"

COMPONENT(UIHappiness);

static constexpr int kStaysOpen = 2;      // seconds after the task is done
static constexpr int kUsualSeconds = 10;  // of a task without a time

void UIHappiness::InitEvents() { inputCode->onChange.Add({this, &UIHappiness::OnTyped}); }

void UIHappiness::InitRandomPopup() {
  const HappinessTaskData* task = TableHappiness::Get().getRandomTask();
  if (!task) return OnClickBtnClose();
  txtContent->SetTerm("Happiness/content_" + std::to_string(task->task_id));
  inputCode->node().SetActive(task->task_type == HappinessTaskType::fill_text);
  SetDone(false);
  int seconds = task->time < 1 ? kUsualSeconds : task->time;
  // A task without a time gives 10 + 2 = 12: ten ticks bring the count to 2 and the done mark, two
  // more bring it to 0 and close the popup.
  timeCount_ = seconds + kStaysOpen;
  txtCountTIme->SetText(GameUtils::GetTimeStringFormat(seconds));
  TimerExtensions::InvokeRepeatingSafe(this, {this, &UIHappiness::UpdateUI}, 1, 1);
}

void UIHappiness::UpdateUI() {
  --timeCount_;
  if (timeCount_ > kStaysOpen)
    txtCountTIme->SetText(GameUtils::GetTimeStringFormat(timeCount_ - kStaysOpen));
  else if (timeCount_ > 0)
    SetDone(true);
  else
    OnClickBtnClose();
}

void UIHappiness::OnTyped(std::string text) {
  std::vector<char32_t> letters = Unicode::Decode(text);
  std::erase_if(letters, [](char32_t c) { return GameUtils::HasSpecialChars(Unicode::Encode({c})); });
  if (std::string kept = Unicode::Encode(letters); kept != text) return inputCode->SetText(kept);
  if (timeCount_ <= kStaysOpen) return;  // done already, by patience
  int length = InputField::LengthOf(text);
  // A line cut below minText loses the mark again, as long as the countdown has not granted it.
  SetDone(length >= minText && length <= maxText);
}

void UIHappiness::SetDone(bool isDone) {
  isDoneTask_ = isDone;
  timerRoot->SetActive(!isDone);
  doneMark->SetActive(isDone);
}

void UIHappiness::OnClickBtnClose() {
  // The countdown and a tap can both arrive here; the second must stop before it counts and calls
  // back again.
  if (std::exchange(isClosed_, true)) return;
  if (isDoneTask_) HappinessManager::CountShowHappiness();
  AudioManager::Instance().PlayButtonAudio();
  actionDoneCallback(isDoneTask_);
  UIPopup::OnClickBtnClose();
}
