/*
 * Switches the box picture together with its optional confetti and reward nodes; imgBox itself
 * must be set.
 */
#include "game/ui/BoxTrigger.h"

COMPONENT(BoxTrigger);

void BoxTrigger::OnOpenBox() {
  imgBox->SetSprite(sprBoxEmpty);
  if (confetti) confetti->SetActive(true);
  if (reward) reward->SetActive(true);
}

void BoxTrigger::SetUpBox() {
  imgBox->SetSprite(sprBoxClose);
  if (confetti) confetti->SetActive(false);
  if (reward) reward->SetActive(false);
}
