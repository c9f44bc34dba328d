#pragma once

#include "game/ui/UIConstants.h"
#include "game/ui/UIPopup.h"

// Says that a purchase did not go through. Closed by its own button, the cross or a tap beside it.
class UIPurchaseCancel : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIPurchaseCancel;

  Ref<Button> btnOK;

  void InitEvents() override { btnOK->AddListener({this, &UIPurchaseCancel::OnClickBtnClose}); }

  FIELDS(UIPurchaseCancel, btnOK)
};
