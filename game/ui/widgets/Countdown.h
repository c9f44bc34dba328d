#pragma once

#include <functional>

#include "engine/canvas/Text.h"
#include "engine/time/Tween.h"

// A label that counts a time down, once a second of real time, whatever the game's clock does.
//
//   <Countdown name="timeLeft" base="Countdown" at="0 -150"/>
//   timeLeft->Begin(&EasterDayManager::GetTimeRemaining, {this, &UIEasterDay::OnClickBtnClose});
class Countdown : public Component {
 public:
  Ref<Text> txtTime;
  std::string (*format)(int seconds);  // GameUtils::GetTimeStringFormat unless another is set

  Countdown();
  // Asks for the seconds left now and at each tick. Below one it is over: that is told once.
  void Begin(std::function<int()> secondsLeft, Action<> onOver = {});
  void Stop() { ticking_.Kill(); }

  FIELDS(Countdown, txtTime)

 private:
  void Tick();

  std::function<int()> secondsLeft_;
  Action<> onOver_;
  Tween ticking_;
};
