/*
 * Follows the reward box from its creation to the end of the icons' flight, then its layout, its
 * closing by force and several boxes at a time. The balance is credited when the box is made,
 * while the top bar catches up only as the icons arrive, so saved and shown numbers are checked
 * apart. UIUtils::gameReward is the shared pointer through which the tests look into the current
 * box. The waits are tuned to the stages of the animation and add up within a test.
 */
#include <gtest/gtest.h>

#include "engine/app/Driver.h"
#include "engine/canvas/Screen.h"
#include "game/server/settings/UISetting.h"
#include "game/ui/UIUtils.h"
#include "game/ui/popups/Popups.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/rewards/UIGameReward.h"
#include "game/ui/top_bar/TopBarManager.h"
#include "game/ui/widgets/Covered.h"
#include "tests/game/Player.h"

// Twelve entries, one of them a coin reward of amount 0. That one gets no cell, which is why the
// box is expected to list 11.
static UIRewardBoxData TwelveRewards() {
  UIRewardBoxData data;
  data.rewards = {{RewardType::Gem, 50}, {RewardType::Coin, 0}};
  for (RewardType type : {RewardType::Coin, RewardType::NoBurnt, RewardType::Pudding, RewardType::InstantCook,
                          RewardType::DoubleCoin, RewardType::NMC, RewardType::NMT, RewardType::NSC,
                          RewardType::RUBY, RewardType::FreezeCombo})
    data.rewards.push_back({type, 2});
  return data;
}

TEST(RewardBox, GrantsAtOnceAndShowsItAfterTheFlight) {
  OnMap([] {
    TopBarManager::Instance().ShowTopBarGemHeart();
    bool isClaimed = false;
    UIRewardBoxData data = TwelveRewards();
    data.onClaim = [&] { isClaimed = true; };
    UIUtils::CreatRewardBox(data);
    EXPECT_EQ(UIUtils::gameReward->listRewardBox.size(), 11u);
    Driver::Wait(0.1);
    // The 50 gems are already saved on top of the 100, while the bar still shows the old number.
    EXPECT_EQ(Driver::Saved("cr_i", "pg"), "150");
    EXPECT_EQ(Driver::TextOf("UITopBar/txtGem"), "100");
    EXPECT_FALSE(Driver::IsShown("UITopBar/heartRoot"));

    // With the 0.1 s above this makes 1.72 s, when the prompt must still be hidden; at 1.82 s it
    // must be there.
    Driver::Wait(1.62);
    EXPECT_FALSE(Driver::IsShown("UIGiftBox/txtTap"));
    Driver::Wait(0.1);
    ASSERT_TRUE(Driver::IsShown("UIGiftBox/txtTap"));

    Node* icon = &UIUtils::gameReward->listRewardBox[0]->icon->node();
    Vec3 start = icon->WorldPosition();
    Driver::Tap("UIGiftBox/btnClaim");
    Driver::Wait(0.95);  // the box goes in half a second, the flight takes as long
    EXPECT_GT(icon->WorldPosition().y, start.y + 1);
    EXPECT_EQ(Driver::TextOf("UITopBar/txtGem"), "100");
    // At 1.25 s after the claim the number is running, somewhere between 100 and 150; by 2.15 s it
    // has arrived and the claim callback has run.
    Driver::Wait(0.3);
    int half = std::stoi(Driver::TextOf("UITopBar/txtGem"));
    EXPECT_GT(half, 100);
    EXPECT_LT(half, 150);
    Driver::Wait(0.9);
    EXPECT_EQ(Driver::TextOf("UITopBar/txtGem"), "150");
    EXPECT_TRUE(isClaimed);
    EXPECT_FALSE(Driver::IsShown("UIGiftBox"));
    EXPECT_TRUE(Driver::IsShown("UITopBar/heartRoot"));
    EXPECT_FALSE(Driver::IsShown("UITopBar/allBoostRoot"));
  });
}

TEST(RewardBox, AllRewardsLieBetweenTheHeadlineAndTheBoxOnEveryScreen) {
  OnMap([] {
    // Three shapes of screen: 16:9, a long phone of about 2.16:1, and 4:3.
    for (Vec2 size : {Vec2(1280, 720), Vec2(844, 390), Vec2(1024, 768)}) {
      SCOPED_TRACE(size.x);
      Screen::SetSize(static_cast<int>(size.x), static_cast<int>(size.y));
      App::Step(Driver::kFrame);
      UIRewardBoxData data = TwelveRewards();
      data.headerText1 = data.headerText2 = "Hello";
      UIUtils::CreatRewardBox(data);
      Driver::Wait(2.5);
      const UIGameReward& box = *UIUtils::gameReward;
      // All rectangles are measured in the space of the box's own node, so they can be compared
      // directly. Here y grows upwards: a cell's top edge, y + h, must stay below the headline's
      // y, and its bottom edge above the top of the gift, each with 1 unit of tolerance.
      Rect screen = box.node().LocalRect(), headline = Covered(*box.textRoot, box.node());
      Rect gift = Covered(*box.boxUI, box.node());
      for (const auto& cell : box.listRewardBox) {
        Rect place = Covered(cell->node(), box.node());
        EXPECT_GE(place.x, screen.x);
        EXPECT_LE(place.x + place.w, screen.x + screen.w);
        EXPECT_LE(place.y + place.h, headline.y + 1);
        EXPECT_GE(place.y, gift.y + gift.h - 1);
      }
      // Closes this box so that the next size is measured on one of its own.
      UIUtils::ForceCloseGiftBoxOnSync();
      Driver::Wait(0.1);
    }
  });
}

// The server's data may replace the player's while the icons fly; another screen has the top bar by then.
TEST(RewardBox, ClosedByForceLeavesTheTopBarAlone) {
  OnMap([] {
    bool isClaimed = false;
    UIRewardBoxData data = TwelveRewards();
    data.onClaim = [&] { isClaimed = true; };
    UIUtils::CreatRewardBox(data);
    Driver::Wait(2);
    Driver::Tap("UIGiftBox/btnClaim");
    // At 0.6 s the box itself has gone, which takes half a second, but the icons are still in
    // flight.
    Driver::Wait(0.6);
    UIUtils::ForceCloseGiftBoxOnSync();
    TopBarManager::Instance().ShowTopBarDeco();
    Driver::Wait(3);
    // A forced close drops the claim callback, and the flight that was cut short must not touch
    // the bar: 3 s later the deco configuration is still shown and is the only one left.
    EXPECT_FALSE(isClaimed);
    EXPECT_TRUE(Driver::IsShown("UITopBar/cardDecoRoot"));
    EXPECT_EQ(TopBarManager::Instance().topBarConfigs.size(), 1u);
  });
}

// The box of 70 lies over the box of 50, so the first tap claims the 70 and the root then reads
// 50. The queued settings popup has to stay away in between and opens only after the second claim.
TEST(RewardBox, ASecondOneIsClaimedFirstAndNothingOpensBetweenThem) {
  OnMap([] {
    for (int gems : {50, 70}) {
      Rewards::Claim({{RewardType::Gem, gems}}, {}, {});
      Driver::Wait(2);
    }
    MapController::Instance()->AddAutoPopup([] { Popups::Open<UISetting>(); }, AutoPopup::SpecialOffer);
    Driver::Tap("UIGiftBox/btnClaim");
    Driver::Wait(3);
    EXPECT_NE(Driver::TextOf("UIGiftBox/root").find("50"), std::string::npos);
    EXPECT_FALSE(Driver::IsShown("UISetting"));
    Driver::Tap("UIGiftBox/btnClaim");
    Driver::Wait(3);
    EXPECT_TRUE(Driver::IsShown("UISetting"));
  });
}

// Three boxes overlap: 50 waits at the bottom, 60 is claimed, and 70 opens while the icons of 60
// still fly. Once 60 and 70 are both done, gameReward must point to the box of 50 again, not be
// left empty by the one that ended below.
TEST(RewardBox, OneThatEndsBelowALaterOneLeavesTheFirstWaiting) {
  OnMap([] {
    auto open = [](int gems) {
      Rewards::Claim({{RewardType::Gem, gems}}, {}, {});
      Driver::Wait(2);
    };
    open(50);
    open(60);
    Driver::Tap("UIGiftBox/btnClaim");
    Driver::Wait(0.7);  // its gems are on their way
    open(70);
    Driver::Tap("UIGiftBox/btnClaim");
    Driver::Wait(3);
    ASSERT_TRUE(UIUtils::gameReward);
    EXPECT_NE(Driver::TextOf("UIGiftBox/root").find("50"), std::string::npos);
  });
}
