#pragma once

#include "engine/canvas/Text.h"

// Writes the label beside it letter by letter.
class TextTypeWriterEffect : public Component {
 public:
  std::string writer;
  float delayBeforeStart = 0, timeBtwChars = 0.1f;
  std::string leadingChar;  // stands at the end while typing goes on
  bool leadingCharBeforeDelay = false;
  Action<> onWritten;  // all of it is there

  void OnStart() override;
  void ResetNewText(const std::string& text);

  FIELDS(TextTypeWriterEffect, delayBeforeStart, timeBtwChars, leadingChar, leadingCharBeforeDelay)

 private:
  Routine Type();
  RoutineHandle typing_;
};
