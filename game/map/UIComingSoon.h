#pragma once

#include "game/ui/UIPopup.h"

// After the last restaurant's last level: more is being built.
class UIComingSoon : public UIPopup {
 public:
  Ref<Button> btnOk;
  void InitEvents() override { btnOk->AddListener({this, &UIComingSoon::OnClickBtnClose}); }
  FIELDS(UIComingSoon, btnOk)
};
