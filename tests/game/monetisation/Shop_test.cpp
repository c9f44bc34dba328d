/*
 * Drives the shop by taps, as a player would, and reads the results from labels and saved values.
 * Buy goes through the card of the store and the gift box, and most tests open the shop on a given
 * tab first. They cover purchases for money and for gems, the way from missing gems to a pack and
 * back, lost connections, double taps and packs that do not exist.
 */
#include <gtest/gtest.h>

#include "engine/data/Files.h"
#include "engine/device/Device.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/tables/TableIAP.h"
#include "game/data/tables/TableManager.h"
#include "game/monetisation/shop/SHOP_TAB.h"
#include "game/monetisation/store/IAPManager.h"
#include "game/ui/UIUtils.h"
#include "tests/game/Player.h"

// The argument is the path of the item whose button is tapped. The card label is read first
// because it must stay the same until the gift box is claimed, even though the purchase is already
// made.
static void Buy(const std::string& card) {
  std::string cards = Driver::TextOf("UITopBar/txtNumGoldLoyalty");
  Driver::Tap(card + "/btnBuy");
  Driver::Wait(0.5);
  Driver::Tap("Store/card/btnBuy");
  Driver::Until("UIGiftBox/txtTap", 5);
  EXPECT_EQ(Driver::TextOf("UITopBar/txtNumGoldLoyalty"), cards) << "they are yet to fly there";
  Driver::Tap("UIGiftBox/btnClaim");
  Driver::Wait(3);
}

TEST(Shop, SellsByTapsAndCloses) {
  OnMap([] {
    Device::Steer("advert", "none");
    UIUtils::OpenShop({}, false, SHOP_TAB::GEM);
    Driver::Wait(1.5);
    EXPECT_EQ(Driver::TextOf("iapItem/item/btnBuy"), "$0.99");
    EXPECT_TRUE(Driver::IsShown("UIShop/iconAds"));
    EXPECT_FALSE(Driver::IsShown("freeGemItem(Clone)"));
    Buy("iapItem/item");
    EXPECT_EQ(Driver::Saved("cr_i", "pg"), "200");
    EXPECT_EQ(Driver::Saved("cr_i", "g_loy"), "1");
    EXPECT_FALSE(Driver::IsShown("UIShop/iconAds"));

    Driver::Tap("more/btnViewMore");
    Driver::Wait(1.5);
    Driver::Tap("freeGemItem(Clone)/root/btnFree");
    Driver::Wait(4);
    // The three free gems are saved before the box is claimed, so leaving the game now would not
    // lose them.
    EXPECT_EQ(Driver::Saved("cr_i", "pg"), "203");
    Driver::Tap("UIGiftBox/btnClaim");
    Driver::Wait(3);
    EXPECT_FALSE(Driver::IsShown("freeGemItem(Clone)/root/btnFree"));
    Driver::Tap("UIShop/btnClose");
    Driver::Wait(0.7);
    EXPECT_FALSE(Driver::IsShown("UIShop"));
    EXPECT_TRUE(Driver::IsShown("UIMap/btnPlay2"));
  });
}

TEST(Shop, SellsBoostersForGemsAndOffersTheGemsThatAreMissing) {
  OnMap([] {
    Device::Steer("advert", "none");
    UIUtils::OpenShop({}, false, SHOP_TAB::BOOST);
    Driver::Wait(1.5);
    int before = CurrencyManager::GetBoosterQuantity(BoostType::NMT);
    Driver::Tap("NMT/root/unlockRoot/btnBuy");
    Driver::Wait(1);
    // The booster is not handed over while gems are missing; the popup offers a pack instead.
    EXPECT_EQ(Driver::TextOf("UISmallIAP/root/content/txtMissing"), "Gems missing: 350");
    EXPECT_EQ(CurrencyManager::GetBoosterQuantity(BoostType::NMT), before);
    Buy("itemRoot/iapItem(Clone)/item");
    EXPECT_FALSE(Driver::IsShown("UISmallIAP")) << "it leads back to what was to be bought";
    EXPECT_FALSE(Driver::IsShown("UIShop/iconAds"))
        << "the first purchase ends the adverts, wherever it is made";
    Driver::Tap("NMT/root/unlockRoot/btnBuy");
    Driver::Wait(0.1);
    EXPECT_EQ(CurrencyManager::GetBoosterQuantity(BoostType::NMT), before + 10);
    // 350 gems were missing and 200 are left after the booster is paid, so the pack brought 550.
    EXPECT_EQ(Driver::Saved("cr_i", "pg"), "200");
  });
}

TEST(Shop, SaysWhyNothingIsSold) {
  OnMap([] {
    UIUtils::OpenShop({}, false, SHOP_TAB::GEM);
    Driver::Wait(1.5);
    // The connection goes only after the shop has opened, so the tap itself has to find out and
    // tell the player.
    Device::isOnline = false;
    Driver::Tap("iapItem/item/btnBuy");
    Driver::Wait(1);
    EXPECT_TRUE(Driver::IsShown("UIMsgBox"));
  });
}

TEST(Shop, ShowsThePricesOnceThereIsAConnection) {
  Play play;
  play.Run([] {
    Device::isOnline = false;
    Driver::Wait(10);
    UIUtils::OpenShop({}, true, SHOP_TAB::GEM);
    Driver::Wait(1);
    EXPECT_EQ(Driver::TextOf("iapItem/item/btnBuy"), "No price yet");
    // The shop stays open: its button must take up the price by itself, without being opened
    // again.
    Device::isOnline = true;
    Driver::Wait(1);
    EXPECT_EQ(Driver::TextOf("iapItem/item/btnBuy"), "$0.99");
  });
}

TEST(Shop, ADoubleTapBuysOnce) {
  OnMap([] {
    // Enough gems for all four packs, so that no offer of missing gems comes between the taps.
    DataManager::Get().SetGem(5000);
    UIUtils::OpenShop({}, false, SHOP_TAB::BOOST);
    Driver::Wait(1.5);
    int before = CurrencyManager::GetBoosterQuantity(BoostType::NMT);
    int packs = 0;
    // Seconds between the two taps, and the packs they may buy. Up to 0.4 the second tap is
    // swallowed, at 0.7 it counts as a new purchase. The total goes 1, 2, 4 packs, or 10, 20 and
    // 40 boosters.
    for (auto [apart, bought] : {std::pair{0.12, 1}, {0.4, 1}, {0.7, 2}}) {
      Driver::TapTwice("NMT/root/unlockRoot/btnBuy", apart);
      packs += bought;
      EXPECT_EQ(CurrencyManager::GetBoosterQuantity(BoostType::NMT), before + 10 * packs) << apart;
    }
  });
}

TEST(Shop, HasSomethingElseForAPackThatIsNotThere) {
  OnMap([] {
    // The only row left names packs 99 and 98. The popup must still come up with something that
    // can be bought.
    TableManager::Instance().tableIAPSmall->configs = {{0, 100, {99, 98}}};
    UIUtils::OpenSmallIAP(10);
    Driver::Wait(1);
    EXPECT_EQ(Driver::TextOf("UISmallIAP/item/btnBuy"), "$4.99");
  });
}
