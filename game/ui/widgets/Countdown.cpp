#include "game/ui/widgets/Countdown.h"

#include "game/data/GameUtils.h"

COMPONENT(Countdown);

Countdown::Countdown() : format(&GameUtils::GetTimeStringFormat) {}

void Countdown::Begin(std::function<int()> secondsLeft, Action<> onOver) {
  Stop();
  secondsLeft_ = std::move(secondsLeft);
  onOver_ = std::move(onOver);
  ticking_ = Tween::Delay(this, 1).UseRealTime().SetLoops(-1).OnLoop({this, &Countdown::Tick});
  Tick();
}

void Countdown::Tick() {
  int seconds = secondsLeft_();
  txtTime->SetText(format(std::max(0, seconds)));
  if (seconds > 0) return;
  Stop();
  onOver_();
}
