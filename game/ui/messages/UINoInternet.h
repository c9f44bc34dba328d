/*
 * A popup with a single OK button, opened by the screen its Path names.
 */
#pragma once

#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

class UINoInternet : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UINoInternet;

  Ref<Button> btnOK;
  void OnEnable() override;
  FIELDS(UINoInternet, btnOK)
};
