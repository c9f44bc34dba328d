#pragma once

#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// Says that a purchase did not go through, and leads to whoever can help.
class UIPurchaseCancel : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIPurchaseCancel;

  Ref<Button> btnSuport, btnOK;

  void InitEvents() override;

  FIELDS(UIPurchaseCancel, btnSuport, btnOK)
};
