/*
 * Shows a gift box closed whenever it is enabled and, if openAfter is not negative, shakes it and
 * then opens it; OnOpenBox can also be called directly.
 */
#include "game/ui/rewards/BoxTrigger.h"

COMPONENT(BoxTrigger);

void BoxTrigger::OnEnable() {
  SetUpBox();
  if (openAfter < 0) return;
  // It trembles harder and harder until the lid flies off.
  Sequence shake(this);
  int shakes = static_cast<int>(openAfter / 0.1f);
  for (int i = 0; i < shakes; ++i) {
    // With openAfter 1 there are 10 turns, alternating in sign and growing from 0 to 7.2.
    float angle = 8 * static_cast<float>(i) / static_cast<float>(shakes);
    shake.Append(Tween::Rotate(&imgBox->node(), {0, 0, i % 2 ? angle : -angle}, 0.1f));
  }
  open_ = shake.AsTween().UseRealTime().OnComplete({this, &BoxTrigger::OnOpenBox});
}

void BoxTrigger::OnOpenBox() {
  imgBox->node().SetRotation({});
  imgBox->SetSprite(sprBoxEmpty);
  if (confetti) confetti->SetActive(true);
  if (reward) reward->SetActive(true);
}

void BoxTrigger::SetUpBox() {
  imgBox->SetSprite(sprBoxClose);
  if (confetti) confetti->SetActive(false);
  if (reward) reward->SetActive(false);
}
