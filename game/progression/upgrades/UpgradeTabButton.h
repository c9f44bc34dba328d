#pragma once

#include <string>

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"

// Opens a tab. A red dot says that the recommended item is there.
class UpgradeTabButton : public Component {
 public:
  Ref<Button> button;
  std::string spriteSelect, spriteUnSelect;
  Ref<Node> redDot;

  void SetSelected(bool isSelected);

  FIELDS(UpgradeTabButton, button, spriteSelect, spriteUnSelect, redDot)
};
