/*
 * Drains a bar with one linear tween, changes its sprite as it passes two marks and calls onOver
 * at the end.
 */
#include "game/minigames/common/MiniGameTimer.h"

COMPONENT(MiniGameTimer);

static constexpr float kOrange = 0.5f, kRed = 0.3f;

void MiniGameTimer::Run(float from, float seconds) {
  draining_.Kill();
  imgFill->SetSprite(sprGreen);
  imgFill->SetFill(from);
  draining_ = Tween::Value(this, from, 0, seconds, [this](float fill) { Show(fill); })
                  .SetEase(Ease::Linear)
                  .OnComplete({this, &MiniGameTimer::OnEnd});
}

void MiniGameTimer::Show(float fill) {
  float before = imgFill->fill;
  imgFill->SetFill(fill);
  // Started at 0.4, the bar stays green down to 0.3, since it was never above the orange mark;
  // with looksByFill it is orange at the first Show.
  auto passes = [&](float mark) { return fill <= mark && (before > mark || looksByFill); };
  if (passes(kRed))
    imgFill->SetSprite(sprRed);
  else if (passes(kOrange))
    imgFill->SetSprite(sprOrange);
}

void MiniGameTimer::ShowFull() {
  Stop();
  imgFill->SetSprite(sprGreen);
  imgFill->SetFill(1);
}
void MiniGameTimer::Stop() { draining_.Kill(); }
void MiniGameTimer::OnEnd() { onOver(); }
