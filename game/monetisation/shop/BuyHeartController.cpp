/*
 * Describes hearts to the refill popup, which works from the values given here, and shows gems and
 * hearts in the top bar.
 */
#include "game/monetisation/shop/BuyHeartController.h"

#include "game/data/HeartManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/ui/top_bar/ShowsTopBar.h"

COMPONENT(BuyHeartController);

void BuyHeartController::OnShow() {
  RefillPopup::OnShow();
  ShowsTopBar::On(node(), &TopBarManager::ShowTopBarGemHeart);
}

Refill BuyHeartController::GetRefill() const {
  // Price and amounts are read from the table at each call, with nothing kept here.
  const TableGlobal& settings = TableGlobal::Get();
  return {.grows = HeartManager::kHearts,
          .give = &HeartManager::AddHeart,
          .price = settings.heartCost,
          .perPurchase = settings.heartBuyNum,
          .perVideo = settings.heartRewardVideoNum,
          .video = "HEART_WATCH",
          .about = {{"change_type", "BUY_HEART"}},
          .videoClick = "ClickWatchAdsHeart"};
}
