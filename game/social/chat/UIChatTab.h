#pragma once

#include "engine/canvas/Button.h"

// A tab, for a chat with more rooms than the team's. The selected one takes no taps.
class UIChatTab : public Component {
 public:
  Ref<Button> button;
  Ref<Node> activeRoot, disRoot;

  void Select() { Show(true); }
  void Dis() { Show(false); }

  FIELDS(UIChatTab, button, activeRoot, disRoot)

 private:
  void Show(bool isSelected);
};
