#pragma once

#include "engine/canvas/Button.h"
#include "game/map/MapButton.h"
#include "game/monetisation/wheels/LoyaltyTagIAP.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/RewardItem.h"
#include "game/ui/widgets/Countdown.h"

class UIEasterDayOffer : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIEasterDay;

  Ref<Button> btnBuy;
  Ref<Text> txtSale, txtPrice, txtPriceOld;
  Ref<Countdown> timeLeft;
  Ref<Node> rewardRoot;
  Ref<RewardItem> rewardItem;
  Ref<LoyaltyTagIAP> loyaltyTag;

  void InitEvents() override;
  void OnShow() override;
  FIELDS(UIEasterDayOffer, btnBuy, txtSale, txtPrice, txtPriceOld, timeLeft, rewardRoot, rewardItem,
         loyaltyTag)

 private:
  void UpdatePrice();
  void OnClickBtnBuy();
};

class EasterDayButton : public MapButton {
 protected:
  bool CanShow() override;
  int SecondsLeft() override;
  void Open() override;
};
