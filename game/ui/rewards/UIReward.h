#pragma once

#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// The simple reward popup; the gems on the top bar follow when it closes.
class UIReward : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIReward;

  void OnHideAnimation() override;
};
