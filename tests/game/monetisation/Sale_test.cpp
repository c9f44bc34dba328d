/*
 * Runs the game against a game server that sends a sale as an event popup, and follows the sale
 * through the shop. While pack 1 is on sale, two purchases bring a third pack for nothing, and
 * then the sale is over. The other tests check that the sale does not depend on its popup being
 * shown again, nor on a quick login.
 */
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "game/data/CurrencyManager.h"
#include "game/map/MapController.h"
#include "game/monetisation/event_popups/EventPopupManager.h"
#include "game/monetisation/offers/OfferPopup.h"
#include "game/monetisation/shop/SHOP_TAB.h"
#include "game/monetisation/store/IAPSale.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/PopupManager.h"
#include "tests/game/Player.h"
#include "tests/game/server/Account.h"

// Leaves the shop ready for the next tap: the gift box is claimed and given time to go, since it
// would otherwise cover the button.
static void BuyFirstPack() {
  Driver::Tap("iapItem/item/btnBuy");
  Driver::Until("UIGiftBox/txtTap", 5);
  Driver::Tap("UIGiftBox/btnClaim");
  Driver::Wait(4.5);
}

TEST(Sale, TheThirdPackIsFreeOnce) {
  GameServer server;
  Phone phone{server, 20};
  phone.Run([&] {
    Arrive();
    WaitForQuietMap();
    Device::Steer("store", "ok");
    Device::Steer("advert", "none");
    server.Steer(
        R"({"event_popups":[{"id":9,"bundle":"UIEventSale","condition":{"count_down":"2030/01/01 00:00:00","iap_pack_sale_ids":[1]}}]})");
    EventPopupManager::Instance().FetchEventPopupData();
    Driver::Wait(2);
    EventPopupManager::CanAutoPopup();
    Driver::Wait(1);
    ASSERT_TRUE(IAPSale::IsOn(1));
    EXPECT_FALSE(IAPSale::IsOn(2));

    UIUtils::OpenShop({}, false, SHOP_TAB::GEM);
    Driver::Wait(2);
    EXPECT_TRUE(Driver::IsShown("UIShop/stall/bundleController/buy2Get1Root"));
    int before = CurrencyManager::GetGem();
    BuyFirstPack();
    EXPECT_EQ(Driver::TextOf("iapItem/item/salex2Root/txtCurrentBuyCount"), "1/2");
    BuyFirstPack();
    // The free pack is already counted, before its box is opened: three packs of 100. Claiming the
    // box adds nothing, so the next purchase leads to 400.
    EXPECT_EQ(CurrencyManager::GetGem(), before + 300);
    Driver::Until("UIGiftBox/txtTap", 5);  // the free one
    Driver::Tap("UIGiftBox/btnClaim");
    Driver::Wait(4);
    EXPECT_FALSE(IAPSale::IsOn(1));
    EXPECT_FALSE(Driver::IsShown("UIShop/stall/bundleController/buy2Get1Root"));
    // With the offer used up, this is a plain purchase: 100 gems and no further box.
    BuyFirstPack();
    EXPECT_EQ(CurrencyManager::GetGem(), before + 400);
    EXPECT_FALSE(Driver::IsShown("UIGiftBox"));
  });
}

TEST(Sale, GoesOnAfterARestartThoughItsPopupHasHadItsDay) {
  GameServer server;
  server.Steer(
      R"({"event_popups":[{"id":9,"bundle":"UIEventSale","condition":
          {"show_limit_per_day":1,"count_down":"2030/01/01 00:00:00","iap_pack_sale_ids":[1]}}]})");
  Phone phone{server, 20};
  for (bool comesBack : {false, true})
    phone.Run([&] {
      Arrive();
      WaitForQuietMap();
      EventPopupManager::Instance().FetchEventPopupData();
      Driver::Wait(2);
      // The map may have made its offer already, which would keep CanAutoPopup from being asked
      // afresh.
      MapController::Instance()->hasOffered = false;
      Action<> show = EventPopupManager::CanAutoPopup();
      // In the first run there is a popup to show unless it is already up. In the second the limit
      // of one a day is used up, so there is none, yet the sale must be on.
      EXPECT_EQ(static_cast<bool>(show), !comesBack && !Driver::IsShown("UIEventSale"));
      show();
      Driver::Wait(1);
      EXPECT_TRUE(IAPSale::IsOn(1));
    });
}

TEST(Sale, IsOnAsSoonAsASlowLoginBringsTheList) {
  GameServer server;
  server.Steer(R"({"event_popups": [{"id":9,"bundle":"UIEventSale",
      "condition":{"count_down":"2030/01/01 00:00:00","iap_pack_sale_ids":[1]}}]})");
  Phone{server, 20}.Run([] {
    // Answers take six seconds, so the map is ready for its popups before the login is through.
    // The sale must then start without a further call from here.
    Http::answersAfter = 6;
    ASSERT_TRUE(
        WaitFor([] { return MapController::Instance() && MapController::Instance()->isInitAutoPopup; }));
    ASSERT_FALSE(IsLoggedIn());
    EXPECT_TRUE(WaitFor([] { return IAPSale::IsOn(1); }));
  });
}
