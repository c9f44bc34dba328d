#pragma once

#include "engine/canvas/InputField.h"
#include "game/data/tables/TableDailyHappiness.h"
#include "game/ui/lessons/TextTypeWriterEffect.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/widgets/Countdown.h"

namespace DailyHappiness {

// The small popups in which the tasks of daily happiness are done. Who closes one earlier may begin again.
class HappinessTask : public UIPopup {
 public:
  Ref<Text> txtContent;

  void OnShow() override;
  FIELDS(HappinessTask, txtContent)

 protected:
  void ShowTask(const TaskConfig& task);
  void Finish();  // closes, and says that the task is done

  TaskConfig task_;
};

// To wait for a moment, or for so long that the player comes back later.
class UIWaitTask : public HappinessTask {
 public:
  static constexpr const char* Path = UIConstants::UIWaitTask;

  Ref<Countdown> timer;

  void InitUI(const TaskConfig& task);
  FIELDS(UIWaitTask, timer)

 private:
  int secondsLeft_ = 0;
};

// To write a few words. They stay with the player.
class UIFillTextTask : public HappinessTask {
 public:
  static constexpr const char* Path = UIConstants::UIFillTextTask;

  Ref<InputField> input;
  Ref<Button> btnDone;
  Ref<Node> btnDoneDis;

  void InitUI(const TaskConfig& task) { ShowTask(task); }
  void InitEvents() override;
  FIELDS(UIFillTextTask, input, btnDone, btnDoneDis)

 private:
  void OnTyped(std::string text);
};

// To read a line aloud while it writes itself.
class UIReadAloudTask : public HappinessTask {
 public:
  static constexpr const char* Path = UIConstants::UIReadAloudTask;

  Ref<Button> btnDone;
  Ref<TextTypeWriterEffect> typing;  // of the label

  void InitUI(const TaskConfig& task);
  void InitEvents() override;
  FIELDS(UIReadAloudTask, btnDone, typing)
};

}  // namespace DailyHappiness
