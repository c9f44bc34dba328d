/*
 * Declares the popup with its two packs, the item that sells one of them, and the map button. The
 * popup is a singleton so that the message box shown after a purchase can find and close it.
 */
#pragma once

#include "engine/object/Singleton.h"
#include "game/map/MapButton.h"
#include "game/monetisation/store/Purchase.h"
#include "game/monetisation/wheels/LoyaltyTagIAP.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"
#include "game/ui/rewards/RewardItem.h"
#include "game/ui/widgets/Countdown.h"

// One of the two packs that end the full-screen adverts.
class NoAdsItem : public Component {
 public:
  Ref<Node> rewardRoot;
  Ref<RewardItem> rewardItem;  // the template of a cell
  Ref<Text> txtPrice, txtPriceOld;
  Ref<Button> btnBuy;
  Ref<LoyaltyTagIAP> loyaltyTag;

  void OnStart() override;
  void Init(const std::string& productId, const std::vector<GameRewardItem>& reward, float productPrice);
  FIELDS(NoAdsItem, rewardRoot, rewardItem, txtPrice, txtPriceOld, btnBuy, loyaltyTag)

 private:
  void UpdatePrice();
  void OnClickBtnBuy();

  // Filled by Init and read by both the price update and the purchase, so the price on show and
  // the product bought belong together.
  PurchaseData product_;
};

class UINoAds : public SingletonOnce<UINoAds, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UINoAds;

  Ref<NoAdsItem> noAdsPack1, noAdsPack2;
  Ref<Text> txtSale;
  Ref<Countdown> timeLeft;

  void OnShow() override;
  FIELDS(UINoAds, noAdsPack1, noAdsPack2, txtSale, timeLeft)
};

class NoAdsButton : public MapButton {
 protected:
  void CatchUp() override;
  int SecondsLeft() override;
  void Open() override;

 private:
  // The button's state at the last CatchUp, kept to notice the moment the offer ends.
  bool wasShown_ = false;
};
