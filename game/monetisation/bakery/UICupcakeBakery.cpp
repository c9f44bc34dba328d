/*
 * Sets up the oven and the storage whenever the popup shows, and links upgrades to the oven's
 * stock counter.
 */
#include "game/monetisation/bakery/UICupcakeBakery.h"

#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(UICupcakeBakery);

void UICupcakeBakery::OnShow() {
  UIPopup::OnShow();
  overPanel->Init();
  storagePanel->onUpgraded = {overPanel.Get(), &OvenPanel::ShowOwned};
  storagePanel->InitUi();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarGemBoost, false);
}
