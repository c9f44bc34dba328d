#pragma once

#include "engine/object/Singleton.h"
#include "game/core/events/BalanceEvents.h"
#include "game/monetisation/shop/BoostController.h"
#include "game/monetisation/shop/BundleController.h"
#include "game/monetisation/shop/SHOP_TAB.h"
#include "game/monetisation/store/Purchase.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/popups/UIPopup.h"

// One of the shop's two tabs.
class ShopButton : public Component {
 public:
  Ref<Button> button;
  Ref<Node> selectRoot, disRoot;

  void Select(bool isSelected);
  FIELDS(ShopButton, button, selectRoot, disRoot)
};

// The shop: gems and packs for money, and boosters for gems.
class ShopController : public SingletonOnce<ShopController, UIPopup> {
 public:
  static constexpr const char* Path = UIConstants::UIShop;

  Ref<ShopButton> btnGem, btnBoost;
  Ref<Node> touchBlock;
  Ref<Node> iconAds;  // that the first purchase ends the adverts
  Ref<BundleController> bundleController;
  Ref<BoostController> boostController;
  SHOP_TAB tab = SHOP_TAB::NONE;
  bool showMiniGamePack = false;

  void InitEvents() override;
  void OnShow() override;
  void OnShowAnimation() override { SetShowCallBack(); }
  void OnHideAnimation() override;
  void SetHideCallBack() override;

  // Does nothing for the one that is shown.
  void OpenTab(SHOP_TAB newTab, bool hideShowMoreBtn = false, bool scrollToIapItem = false);
  void BuyProduct(PurchaseData product, RewardLook look = {});
  void ShowTouchBlock() { touchBlock->SetActive(true); }
  void HideTouchBlock() { touchBlock->SetActive(false); }

  FIELDS(ShopController, btnGem, btnBoost, touchBlock, iconAds, bundleController, boostController)

 private:
  void ShowWhatEndsAdverts(GemChangeEvent);

  bool isBuyItem_ = false;  // since it opened
};
