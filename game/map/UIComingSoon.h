#pragma once

#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// After the last restaurant's last level: more is being built.
class UIComingSoon : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIComingSoon;

  Ref<Button> btnOk;
  void InitEvents() override { btnOk->AddListener({this, &UIComingSoon::OnClickBtnClose}); }
  FIELDS(UIComingSoon, btnOk)
};
