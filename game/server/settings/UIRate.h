#pragma once

#include "engine/canvas/Text.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// Asks the player to rate the game in the store; whoever would rather not may write to the support.
class UIRate : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIRate;

  Ref<Button> btnRate, btnLater;

  void InitEvents() override;
  void OnClickRate();
  void OnClickBtnLater();

  FIELDS(UIRate, btnRate, btnLater)

 private:
  bool hasTicket_ = false;  // for the store's own form
};

// A gift that comes before the first question.
class UIRewardRate : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIRewardRate;

  Ref<Button> btnClaim;
  Ref<Text> txtNumGem;

  void InitEvents() override;
  void OnShow() override;
  void OnClickBtnClaim();
  void OnClickBtnOutSide() override {}

  FIELDS(UIRewardRate, btnClaim, txtNumGem)
};
