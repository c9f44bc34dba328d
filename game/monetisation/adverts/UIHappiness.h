#pragma once

#include "engine/canvas/InputField.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// A short friendly task in place of a video that is not there: wait, read a line or write one.
class UIHappiness : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIHappiness;

  Ref<Text> txtContent, txtCountTIme;
  Ref<Node> timerRoot, doneMark;
  Ref<InputField> inputCode;
  int minText = 3, maxText = 1000;  // letters of a written line
  Action<bool> actionDoneCallback;  // hears once, when the popup closes, whether the task was done

  // Draws a task and starts its time.
  void InitRandomPopup();

  void InitEvents() override;
  void OnClickBtnClose() override;
  void OnClickBtnOutSide() override { OnClickBtnClose(); }

  FIELDS(UIHappiness, txtContent, txtCountTIme, timerRoot, doneMark, inputCode, minText, maxText)

 private:
  void UpdateUI();
  void OnTyped(std::string text);
  void SetDone(bool isDone);

  int timeCount_ = 0;
  bool isDoneTask_ = false, isClosed_ = false;
};
