#include "game/progression/upgrades/UpgradeTabButton.h"

COMPONENT(UpgradeTabButton);

void UpgradeTabButton::SetSelected(bool isSelected) {
  Present(button->GetComponent<Image>()).SetSprite(isSelected ? spriteSelect : spriteUnSelect);
  // Not by the button's own switch, which would make the open tab look pale.
  button->SetEnabled(!isSelected);
}
