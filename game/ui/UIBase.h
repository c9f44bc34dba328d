#pragma once

#include "engine/canvas/Button.h"

// A screen that can be left by a close button, or by a tap beside its content. Either may be absent.
class UIBase : public Component {
 public:
  Ref<Button> btnClose, btnOutSide;
  FIELDS(UIBase, btnClose, btnOutSide)
};
