#pragma once

#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/GameRewardArrow.h"

// Thanks the player for having the newest version, with a gift.
class UIRewardUpdate : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIRewardUpdate;

  Ref<GameRewardArrow> rewardUi;
  Ref<Node> mainChar;
  Ref<Button> btnClaim;

  void InitEvents() override;
  void OnShow() override;
  void OnClickBtnClaim();
  void OnClickBtnOutSide() override {}

  FIELDS(UIRewardUpdate, rewardUi, mainChar, btnClaim)
};
