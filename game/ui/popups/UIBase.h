#pragma once

#include "engine/canvas/Button.h"

// A screen that can be left by a close button, or by a tap beside its content.
class UIBase : public Component {
 public:
  OptionalRef<Button> btnClose, btnOutSide;
  FIELDS(UIBase, btnClose, btnOutSide)
};
