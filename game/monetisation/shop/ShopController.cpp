/*
 * Runs the shop popup: OpenShop makes it or reuses the open one, OpenTab shows the gem or the
 * boost side, and BuyProduct passes on the purchases of its cards. A success is remembered in
 * isBuyItem_ until the shop closes. On closing, the cards of the open tab leave first and then
 * call SetHideCallBack, which may offer free gems for a video to a player who bought nothing.
 */
#include "game/monetisation/shop/ShopController.h"

#include "game/core/AtStart.h"
#include "game/core/EventManager.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/GameUtils.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/monetisation/adverts/WatchAdsManager.h"
#include "game/monetisation/event_popups/EventPopupManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/PopupManager.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/resources/AudioManager.h"
#include "game/ui/top_bar/ShowsTopBar.h"
#include "game/ui/top_bar/TopBarController.h"

COMPONENT(ShopButton);
COMPONENT(ShopController);
// The top bar reaches the shop through a function that is set here at the start, so it needs no
// knowledge of this class.
AT_START(TopBarController::openShop = [] { UIUtils::OpenShop({}, false, SHOP_TAB::GEM); });

void ShopButton::Select(bool isSelected) {
  selectRoot->SetActive(isSelected);
  disRoot->SetActive(!isSelected);
}

void ShopController::InitEvents() {
  auto opens = [this](ShopButton& tabButton, SHOP_TAB opened) {
    // Whether the bundles were made is asked at the tap and not here, where the tabs are only
    // wired up.
    tabButton.button->AddListener({this, [=, this] {
                                     // The way back leads to as many cards as there were.
                                     OpenTab(opened, !bundleController->IsMade());
                                   }});
  };
  opens(*btnGem, SHOP_TAB::GEM);
  opens(*btnBoost, SHOP_TAB::BOOST);
  // Gems are also bought in a popup above it.
  EventManager::Subscribe(this, &ShopController::ShowWhatEndsAdverts);
}

void ShopController::OnShow() {
  node().Stretch();
  UIPopup::OnShow();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarShop);
  // The argument is empty, as the method reads the number of purchases itself.
  ShowWhatEndsAdverts({});
}

void ShopController::ShowWhatEndsAdverts(GemChangeEvent) {
  iconAds->SetActive(DataManager::Get().currency.TotalBuyIAP() < 1);
}

void ShopController::OpenTab(SHOP_TAB newTab, bool hideShowMoreBtn, bool scrollToIapItem) {
  // The tab starts as NONE, so the first real one gets through. For the tab that is shown, the
  // wishes about the show-more button and scrolling are dropped too.
  if (newTab == tab) return;
  tab = newTab;
  // Everything other than GEM is shown as the boost side.
  bool isGem = tab == SHOP_TAB::GEM;
  bundleController->node().SetActive(isGem);
  boostController->node().SetActive(!isGem);
  btnGem->Select(isGem);
  btnBoost->Select(!isGem);
  if (isGem) {
    bundleController->Init(hideShowMoreBtn);
    // Comes after Init, which has to set up the list before it can be scrolled.
    if (scrollToIapItem) bundleController->ScrollToIapItem();
  } else {
    boostController->Init();
  }
  // Done for both tabs, so a hint from an earlier visit does not stay.
  boostController->HideHintText();
}

void ShopController::BuyProduct(PurchaseData product, RewardLook look) {
  Purchase(std::move(product), {.onSucess = {this,
                                             [this] {
                                               // Keeps SetHideCallBack from offering an advert to
                                               // somebody who has just paid.
                                               isBuyItem_ = true;
                                               iconAds->SetActive(false);
                                             }},
                                // The store is asked in any case; what it says without a connection is
                                // no answer for a player.
                                .onFail = {this,
                                           [](PurchaseFailure) {
                                             if (!GameUtils::HasInternet()) UIUtils::NoInternetConnection();
                                           }},
                                .look = std::move(look),
                                .needInternet = false});
}

// The cards go first.
void ShopController::OnHideAnimation() {
  AudioManager::Instance().PlayAudio(AudioConstant::Close_Popup);
  // The cards take a while to leave, and nothing should be tapped during that time.
  LockButtons();
  // The closing is finished by this callback, so HideAll of either side has to call it, or the
  // popup would stay.
  Action<> gone(this, &ShopController::SetHideCallBack);
  tab == SHOP_TAB::GEM ? bundleController->HideAll(gone) : boostController->HideAll(gone);
}

void ShopController::SetHideCallBack() {
  UIPopup::SetHideCallBack();
  // Asked after the base has finished the closing. The free gem popup needs all three: nothing
  // bought since the shop opened, leave from WatchAdsManager and a video that is ready.
  if (isBuyItem_ || !WatchAdsManager::CanWatchAdsCloseIAP() ||
      !AllAdsManager::Instance().IsCanShowRewardedVideo())
    return;
  PopupManager::Instance().OpenPopup(UIConstants::UIFreeGem);
}

void UIUtils::OpenShop(Action<> onHideCallBack, bool hideShowMoreBtn, SHOP_TAB tab, bool scrollToIapItem,
                       bool showMiniGamePack) {
  // What an event or a mini-game sells stands among the purchase items, below the fold.
  bool isForOffers =
      (tab == SHOP_TAB::GEM && EventPopupManager::Instance().cacheHasEventActive) || showMiniGamePack;
  // Offers overrule what the caller asked for: the list keeps its show-more button and scrolls to
  // the purchase items.
  if (isForOffers) {
    hideShowMoreBtn = false;
    scrollToIapItem = true;
  }
  // An open shop just changes its tab. The callback for its closing and showMiniGamePack are used
  // for a new one only.
  if (ShopController* shop = ShopController::Instance())
    return shop->OpenTab(tab, hideShowMoreBtn, scrollToIapItem);
  Popups::Open<ShopController>(
      [=](auto& shop) {
        // Set before the tab is opened, so that it is in place when OpenTab sets up the bundles.
        shop.showMiniGamePack = showMiniGamePack;
        shop.OpenTab(tab, hideShowMoreBtn, scrollToIapItem);
      },
      std::move(onHideCallBack));
}
