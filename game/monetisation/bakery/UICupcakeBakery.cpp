#include "game/monetisation/bakery/UICupcakeBakery.h"

#include "game/ui/top_bar/TopBarManager.h"

COMPONENT(UICupcakeBakery);

void UICupcakeBakery::OnShow() {
  UIPopup::OnShow();
  overPanel->Init();
  storagePanel->onUpgraded = {overPanel.Get(), &OvenPanel::ShowOwned};
  storagePanel->InitUi();
  TopBarManager::Instance().ShowTopBarGemBoost(false);
}

void UICupcakeBakery::OnDestroy() {
  if (TopBarManager::HasInstance()) TopBarManager::Instance().UpdateTopBarConfig();
  UIPopup::OnDestroy();
}
