/*
 * Puts the shop on the map: the button opens the gem tab with its show-more button left in, and it
 * has news whenever FreeGemManager has gems ready.
 */
#include "game/monetisation/shop/ShopBtnMap.h"

#include "game/data/analytics/GameAnalytics.h"
#include "game/monetisation/shop/FreeGemManager.h"
#include "game/monetisation/shop/SHOP_TAB.h"
#include "game/ui/UIUtils.h"

COMPONENT(ShopBtnMap);

bool ShopBtnMap::HasNews() { return FreeGemManager::CanShowShopNotiIcon(); }
void ShopBtnMap::Open() {
  UIUtils::OpenShop({}, false, SHOP_TAB::GEM);
  GameAnalytics::TrackEvent("ClickBtnShopMap");
}
