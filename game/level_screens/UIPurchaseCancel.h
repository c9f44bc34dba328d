#pragma once

#include "game/ui/UIPopup.h"

// Says that a purchase did not go through. Closed by its own button, the cross or a tap beside it.
class UIPurchaseCancel : public UIPopup {
 public:
  Ref<Button> btnOK;

  void InitEvents() override { btnOK->AddListener({this, &UIPurchaseCancel::OnClickBtnClose}); }

  FIELDS(UIPurchaseCancel, btnOK)
};
