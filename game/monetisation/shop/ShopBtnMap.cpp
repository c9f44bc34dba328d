#include "game/monetisation/shop/ShopBtnMap.h"

#include "game/core/UIUtils.h"
#include "game/core/device/GameAnalytics.h"
#include "game/monetisation/shop/FreeGemManager.h"
#include "game/monetisation/shop/SHOP_TAB.h"

COMPONENT(ShopBtnMap);

bool ShopBtnMap::HasNews() { return FreeGemManager::CanShowShopNotiIcon(); }
void ShopBtnMap::Open() {
  UIUtils::OpenShop({}, false, SHOP_TAB::GEM);
  GameAnalytics::TrackEvent("ClickBtnShopMap");
}
