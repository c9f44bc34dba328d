#pragma once

#include "game/ui/UIPopup.h"

// The simple reward popup; the gems on the top bar follow when it closes.
class UIReward : public UIPopup {
 public:
  void OnHideAnimation() override;
};
