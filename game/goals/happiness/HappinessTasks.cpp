/*
 * The popups in which a task is done. Each is given its task by InitUI and ends in Finish, which
 * closes it and fires the event on which the task's row claims the reward. The long wait is the
 * exception: its popup only shows the saved countdown and closes without that event.
 */
#include "game/goals/happiness/HappinessTasks.h"

#include <algorithm>

#include "engine/data/Random.h"
#include "engine/data/Unicode.h"
#include "game/core/EventManager.h"
#include "game/core/events/GoalEvents.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/GameUtils.h"
#include "game/data/tables/TableGlobal.h"
#include "game/goals/happiness/DailyHappinessManager.h"

namespace DailyHappiness {

COMPONENT(UIWaitTask);
COMPONENT(UIFillTextTask);
COMPONENT(UIReadAloudTask);

static std::string ContentOf(int id) { return "DailyHappiness/txt_content_" + std::to_string(id); }

void HappinessTask::OnShow() {
  UIPopup::OnShow();
  node().Stretch();
}
void HappinessTask::ShowTask(const TaskConfig& task) {
  task_ = task;
  I18nExtension::SetTextI18n(txtContent.Get(), ContentOf(task.id));
}
void HappinessTask::Finish() {
  OnClickBtnClose();
  EventManager::Fire(TimerOffCooldownEvent{task_.id});
}

void UIWaitTask::InitUI(const TaskConfig& task) {
  ShowTask(task);
  timer->format = &GameUtils::GetTimeStringFormat3;
  if (task.type == TaskType::WAIT_LONG)
    return timer->Begin(&DailyHappinessManager::GetTimeLeftWaitLongTask, {this, &UIPopup::OnClickBtnClose});
  // It is over a second after the zero, so that this is seen too.
  secondsLeft_ = task.time + 1;
  timer->format = [](int seconds) { return GameUtils::GetTimeStringFormat3(std::max(0, seconds - 1)); };
  // Each call takes one second off, whatever the real time. A task of 5 seconds starts at 6 and
  // shows 5; 1 shows 0, and the 0 after it finishes the task.
  timer->Begin([this] { return secondsLeft_--; }, {this, [this] { Finish(); }});
}

void UIFillTextTask::InitEvents() {
  btnDone->AddListener({this, [this] { Finish(); }});
  input->onChange.Add({this, &UIFillTextTask::OnTyped});
  // Sets the buttons for the empty field before anything is typed.
  OnTyped("");
}

void UIFillTextTask::OnTyped(std::string text) {
  // Split into whole characters, so that none of several bytes is cut apart.
  std::vector<char32_t> letters = Unicode::Decode(text);
  std::erase_if(letters, [](char32_t c) { return GameUtils::HasSpecialChars(Unicode::Encode({c})); });
  // The buttons are judged only on text from which nothing had to be removed.
  if (std::string kept = Unicode::Encode(letters); kept != text) return input->SetText(kept);
  // With a minimum of 3, two letters leave the button off. An empty text does so even with a
  // minimum of 0.
  bool isDone = !text.empty() && InputField::LengthOf(text) >= TableGlobal::Get().minTextName;
  btnDone->node().SetActive(isDone);
  btnDoneDis->SetActive(!isDone);
}

void UIReadAloudTask::InitEvents() {
  btnDone->AddListener({this, [this] { Finish(); }});
}

void UIReadAloudTask::InitUI(const TaskConfig& task) {
  // ShowTask is not used, as the text comes from the chosen quote; Finish still needs the id.
  task_ = task;
  const auto& quotes = DailyHappinessManager::TableConfigs->listQuoteIdI2Multi;
  // Without quotes the task's own id picks the text.
  int quote = quotes.empty() ? task.id : quotes[Random::Range(0, static_cast<int>(quotes.size()))];
  txtContent->SetText(I18nExtension::GetTextI18n(ContentOf(quote)));
  typing->onWritten = {this, [this] { btnDone->node().SetActive(true); }};
}

}  // namespace DailyHappiness
