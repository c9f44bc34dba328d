/*
 * Declares the single-pack popup, the list with its rows, and the map button that chooses between
 * them. Popup and row each keep their own copy of a pack and must be given it through Init or
 * InitData before they have anything to show or sell.
 */
#pragma once

#include "game/core/events/GoalEvents.h"
#include "game/data/tables/TableOffers.h"
#include "game/map/MapButton.h"
#include "game/monetisation/offers/OfferPopup.h"
#include "game/ui/popups/UIConstants.h"

// One pack for who keeps losing.
class UiFailurePack : public OfferPopup {
 public:
  static constexpr const char* Path = UIConstants::UIFailurePack;

  Ref<Button> btnBuyGem;
  Ref<Text> txtTitle, txtPriceGem;

  void InitEvents() override;
  void Init(const FailurePackData& pack);
  FIELDS(UiFailurePack, btnBuyGem, txtTitle, txtPriceGem)

 protected:
  void OnClickBtnBuy() override;

 private:
  // The buy handler runs long after Init has returned, so it works from this copy and not from the
  // caller's reference.
  FailurePackData packData_;
};

// The same in a list.
class FailurePackItem : public Component {
 public:
  Ref<Button> btnGem, btnBuyIap, btnPackOpen;
  Ref<Text> txtPriceGem, txtPrice, txtSale;
  Ref<Countdown> timeLeft;
  Ref<Node> rewardRoot;
  Ref<RewardItem> rewardItem;
  // Public because the list compares its pack_id with the one in the purchase event to find the
  // row to hide.
  FailurePackData packData;

  void OnCreate() override;
  void InitData(const FailurePackData& pack);
  void ShowPrice();
  FIELDS(FailurePackItem, btnGem, btnBuyIap, btnPackOpen, txtPriceGem, txtPrice, txtSale, timeLeft,
         rewardRoot, rewardItem)
};

// All that run, when there are several.
class UIBundleFailurePack : public UIPopup {
 public:
  static constexpr const char* Path = UIConstants::UIBundleFailurePack;

  Ref<FailurePackItem> objInit;  // the template of a row
  // Holds the rows made from the template; the purchase handler looks for them among its children.
  Ref<Node> parent;

  void InitEvents() override;
  FIELDS(UIBundleFailurePack, objInit, parent)

 private:
  void OnBuyFailurePackDone(BuyFailurePackEvent event);
};

class ButtonFailurePack : public MapButton {
 protected:
  bool CanShow() override;
  void Open() override;
};
