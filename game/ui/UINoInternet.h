/*
 * Declares a popup with its own OK button and an enable hook.
 */
#pragma once

#include "game/ui/UIPopup.h"

class UINoInternet : public UIPopup {
 public:
  Ref<Button> btnOK;
  void OnEnable() override;
  FIELDS(UINoInternet, btnOK)
};
