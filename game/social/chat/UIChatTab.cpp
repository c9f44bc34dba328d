/*
 * Switches a tab between its selected and its unselected look.
 */
#include "game/social/chat/UIChatTab.h"

COMPONENT(UIChatTab);

void UIChatTab::Show(bool isSelected) {
  button->SetEnabled(!isSelected);
  activeRoot->SetActive(isSelected);
  disRoot->SetActive(!isSelected);
}
