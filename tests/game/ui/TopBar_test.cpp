/*
 * Tests the bar of balances that screens share. TopBarManager keeps a stack of configurations:
 * each ShowTopBar call adds one, UpdateTopBarConfig takes the latest off and brings back the one
 * before, and with none left the bar is scaled to 0. A test that shows the bar by hand and then
 * opens a popup therefore takes its own configuration off first. The later tests check the
 * numbers, which run towards a new balance over about a second, hence the waits of 1.1 s.
 */
#include <gtest/gtest.h>

#include "engine/app/Driver.h"
#include "engine/canvas/CanvasGroup.h"
#include "game/core/EventManager.h"
#include "game/core/events/BalanceEvents.h"
#include "game/data/CurrencyManager.h"
#include "game/data/HeartManager.h"
#include "game/data/RewardType.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/monetisation/shop/BuyHeartController.h"
#include "game/monetisation/shop/SHOP_TAB.h"
#include "game/monetisation/shop/ShopController.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/popups/UIConstants.h"
#include "game/ui/top_bar/TopBarManager.h"
#include "tests/game/Player.h"
#include "tests/game/level_screens/InLevel.h"

// The gem bar goes over the shop's, so the first step back shows the shop's loyalty cards again
// and the second hides the bar. Hiding is read from the scale, not from an inactive node.
TEST(TopBar, EachScreenGetsItsOwnBack) {
  OnMap([] {
    auto& bar = TopBarManager::Instance();
    Driver::Wait(0.1);
    EXPECT_EQ(bar.topBarController->node().Scale().x, 0);
    bar.ShowTopBarShop();
    bar.ShowTopBarGem(true);
    EXPECT_FALSE(Driver::IsShown("UITopBar/goldLoyaltyRoot"));
    EXPECT_TRUE(Driver::IsShown("UITopBar/btnAddGem"));
    bar.UpdateTopBarConfig();
    EXPECT_TRUE(Driver::IsShown("UITopBar/goldLoyaltyRoot"));
    EXPECT_FALSE(Driver::IsShown("UITopBar/btnAddGem"));
    bar.UpdateTopBarConfig();
    EXPECT_EQ(bar.topBarController->node().Scale().x, 0);
    EXPECT_TRUE(bar.topBarConfigs.empty());
  });
}

// Both lie at the top of the screen.
TEST(TopBar, TheLevelsOwnBarMakesWayForBalances) {
  InLevel(3, [](GamePlay::GamePlayManager&) {
    // The level's bar is hidden through the alpha of its group; without a group nothing can have
    // faded it, so it counts as seen.
    auto isLevelBarSeen = [] {
      auto* group = UiTopbarGameplay::Instance()->node().GetComponent<CanvasGroup>();
      return !group || group->alpha > 0;
    };
    TopBarManager::Instance().ShowTopBarGem(false);
    EXPECT_TRUE(isLevelBarSeen()) << "there is room for both";
    // Takes the gem bar off again, so that the popup is the only one to ask for the bar.
    TopBarManager::Instance().UpdateTopBarConfig();
    UIUtils::OpenSmallIAP(500);
    Driver::Wait(1);
    EXPECT_TRUE(Driver::IsShown("UITopBar/txtGem"));
    EXPECT_FALSE(isLevelBarSeen());
    Driver::Tap("UISmallIAP/btnClose");
    Driver::Wait(1);
    EXPECT_TRUE(isLevelBarSeen());
    Driver::Tap("btnPause");
  });
}

TEST(TopBar, AfterALevelItIsAtTheTopAgain) {
  InLevel(3, [](GamePlay::GamePlayManager& level) {
    // Offset from the top anchor: 0 is the very top, and negative values lie lower.
    auto top = [] { return TopBarManager::Instance().topBarController->node().AnchoredPosition().y; };
    TopBarManager::Instance().ShowTopBarGem(false);
    EXPECT_LT(top(), 0) << "below the level's own";
    // Only the configuration is removed here. The lowered position must not outlast the level,
    // which the last check proves on the map.
    TopBarManager::Instance().UpdateTopBarConfig();
    level.HandleGameWin();
    Driver::Until("UIGameWin/btnGreat", 10);
    Driver::Tap("UIGameWin/btnGreat");
    WaitForQuietMap();
    PopupManager::Instance().OpenPopup(UIConstants::UIMiniGame);
    Driver::Wait(1);
    EXPECT_EQ(top(), 0);
  });
}

TEST(TopBar, WhoGoesOutOfTurnTakesOnlyHisOwn) {
  OnMap([] {
    UIUtils::OpenShop({}, true, SHOP_TAB::GEM);
    Popups::Open<BuyHeartController>();
    Driver::Wait(0.5);
    // The shop goes while the heart popup, opened later, still lies above it. Taking off the
    // latest configuration would remove the wrong one: hearts must stay, and the shop's loyalty
    // cards must not come back.
    ShopController::Instance()->Release();
    Driver::Wait(0.1);
    EXPECT_TRUE(Driver::IsShown("UITopBar/heartRoot"));
    EXPECT_FALSE(Driver::IsShown("UITopBar/goldLoyaltyRoot"));
    PopupManager::Instance().CloseAllPopups();
    Driver::Wait(0.1);
    EXPECT_EQ(TopBarManager::Instance().topBarController->node().Scale().x, 0);
  });
}

TEST(TopBar, NumbersFollowTheBalances) {
  OnMap([] {
    auto& bar = TopBarManager::Instance();
    bar.ShowTopBarFull(false, 2, true, true);
    CurrencyManager::AddCoin(2, 70);
    // The bar shows region 2, so these 500 coins of region 1 must leave its 70 alone.
    CurrencyManager::AddCoin(1, 500);
    CurrencyManager::AddLoyaltyCard(RewardType::GoldLoyaltyCard, 50);
    Driver::Wait(1.1);
    EXPECT_EQ(Driver::TextOf("UITopBar/txtCoin"), "70");
    EXPECT_EQ(Driver::TextOf("UITopBar/txtNumGoldLoyalty"), "50");
    // The event alone moves the number on the bar: 50 less 10 gives 40.
    EventManager::Fire(LoyaltyCardFakeChangeEvent{10, SpinWheelType::Gold});
    Driver::Wait(1.1);
    EXPECT_EQ(Driver::TextOf("UITopBar/txtNumGoldLoyalty"), "40");
    // A number that still runs must not win over one that is written.
    CurrencyManager::AddGem(1000);
    Driver::Wait(0.3);
    // Written 0.3 s into the run towards the new balance. The run has to stop, or it would
    // overwrite the 7 within the second that follows.
    bar.topBarController->SetGemOnTopBar(7);
    Driver::Wait(1);
    EXPECT_EQ(Driver::TextOf("UITopBar/txtGem"), "7");
    // Spent just as the number passes what is left.
    CurrencyManager::AddGem(1000);
    Driver::Wait(0.3);
    // The new balance equals the number on display at this moment, so there is no distance left to
    // run. The old run must still be ended, or it would go on to its former goal.
    CurrencyManager::SetGem(std::atoi(Driver::TextOf("UITopBar/txtGem").c_str()));
    Driver::Wait(1);
    EXPECT_EQ(Driver::TextOf("UITopBar/txtGem"), std::to_string(CurrencyManager::GetGem()));
  });
}

TEST(TopBar, HeartsCountDownUntilTheyAreFull) {
  OnMap([] {
    auto& bar = TopBarManager::Instance();
    bar.ShowTopBarHeart(false);
    EXPECT_TRUE(Driver::IsShown("UITopBar/heartFull"));
    HeartManager::Minus();
    Driver::Wait(0.1);
    ASSERT_TRUE(Driver::IsShown("UITopBar/heartCountDown"));
    std::string first = Driver::TextOf("UITopBar/txtHeartCountDown");
    // Two seconds are enough for a countdown in seconds to change its text at least once.
    Driver::Wait(2);
    EXPECT_NE(Driver::TextOf("UITopBar/txtHeartCountDown"), first);
    // Unlimited hearts win over the countdown, although a heart is still lacking.
    HeartManager::AddUnlimit(3600);
    Driver::Wait(1.1);
    EXPECT_TRUE(Driver::IsShown("UITopBar/heartUnlimit"));
    // Both have to be put back: ending the unlimited time alone would leave the lost heart
    // counting down.
    HeartManager::SetUnlimit(0);
    HeartManager::SetFullHeart();
    Driver::Wait(1.1);
    EXPECT_TRUE(Driver::IsShown("UITopBar/heartFull"));
  });
}
