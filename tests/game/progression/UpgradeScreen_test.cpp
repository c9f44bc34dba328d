/*
 * Follows a kitchen upgrade from its purchase through the delivery to the claim, with the prices,
 * gifts and adverts around it. A purchase raises the saved level at once, but while a delivery is
 * on its way the kitchen keeps the old one, so the tests look at both. HaveWon prepares the save,
 * then Open brings up the screen inside a run. Arrivals are staged by saving a finish time that is
 * near or already past.
 */
#include <gtest/gtest.h>

#include "engine/app/Driver.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/ScrollRect.h"
#include "engine/device/Device.h"
#include "engine/time/DateTime.h"
#include "engine/time/Time.h"
#include "game/core/EventManager.h"
#include "game/core/events/UpgradeEvents.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/DataTutorial.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableTutorialMap.h"
#include "game/map/MapController.h"
#include "game/map/TutorialMapManager.h"
#include "game/monetisation/adverts/AllAdsManager.h"
#include "game/progression/upgrades/UpgradeClaimController.h"
#include "game/progression/upgrades/UpgradeController.h"
#include "game/progression/upgrades/UpgradeDelivery.h"
#include "game/progression/upgrades/UpgradeManager.h"
#include "game/progression/upgrades/UpgradePurchase.h"
#include "game/ui/UIUtils.h"
#include "tests/Play.h"
#include "tests/game/SecondRestaurant.h"
#include "tests/game/TapOften.h"
#include "tests/game/map/Greeted.h"

namespace {

constexpr int kRest = 2;  // in region 1
constexpr int kNoodle = 1, kPot = 3, kBoard = 9;

// A player who knows the lessons.
void HaveWon(Play& play, int level, int coins, int gems) {
  play.RunEngine([=] {
    DataManager::Get().GetDataMap(1).SetLevel(level);
    OpenSecondRestaurant(level);
    HaveBeenGreeted();
    DataManager::Get().SetCoin(1, coins);
    DataManager::Get().SetGem(gems);
    // The lessons are read from the tables, so these must be loaded first. Each is marked as done,
    // or it could take over the screen.
    TableManager::Instance().Init();
    for (const TutorialData& lesson : TableTutorialMap::Get().configs)
      DataManager::Get().tutorial.SetInt(lesson.save_key, 1);
  });
}

// Waiting popups and lessons are dropped first, as they could cover the screen. The reference is
// good only while the screen is open; after that the instance is gone.
UpgradeController& Open() {
  Driver::Until("UIMap/btnPlay2", 30);
  MapController::Instance()->ClearAllAutoPopup();
  TutorialMapManager::Instance().ResetAll();
  UIUtils::OpenUpgrade(kRest);
  Driver::Wait(1);
  return *UpgradeController::Instance();
}

UpgradeModel Saved(int id) { return DataManager::Get().GetDataUpgrade(kRest).GetModel(id); }
// Lags behind Saved until a delivery has been opened.
int InKitchen(const char* item) { return UpgradeManager::GetUpgradeData(item, kRest, 1)->level; }
// The row must exist, as the found pointer is used without a check. The level is the one to be
// bought.
const UpgradeData& Row(int id, int level) {
  return *UpgradeManager::GetUpgradeDatas(kRest)->FindLevel(id, level);
}

}  // namespace

TEST(UpgradeScreen, AMachineIsBoughtDeliveredAndPutIntoTheKitchen) {
  Play play;
  HaveWon(play, 9, 1000, 50);
  play.Run([] {
    UpgradeController& screen = Open();
    screen.AutoSelectItem(kBoard);
    Driver::Wait(0.5);
    Driver::Tap("UIUpgrade/btnUpgrade");
    EXPECT_EQ(CurrencyManager::GetCoin(1), 1000 - Row(kBoard, 2).costCoin);
    Driver::Wait(2);
    EXPECT_EQ(InKitchen("board"), 1) << "still on its way";
    EXPECT_EQ(Driver::TextOf("upgradeProgress/txtProgress"), "1/6");
    // Ends the run with the delivery still on its way, so the next one has to find it in the save.
    Play::Kill();
  });
  play.Run([] {
    Open().AutoSelectItem(kBoard);
    Driver::Wait(1);
    EXPECT_TRUE(Driver::IsShown("UIUpgrade/countDownRoot"));
    Driver::Tap("UIUpgrade/btnSpeedUp");
    EXPECT_EQ(CurrencyManager::GetGem(), 47);
    Driver::Until("UIUpgradeClaim/btnClaim", 6);
    Driver::Wait(0.2);
    Driver::Tap("UIUpgradeClaim/btnClaim");
    Driver::Wait(2);
    EXPECT_EQ(InKitchen("board"), 2);
    EXPECT_FALSE(Driver::IsShown("UIUpgradeClaim")) << "once is enough";
    EXPECT_TRUE(Driver::IsShown("UIUpgrade/btnUpgradeBig")) << "the next level is for sale";
  });
}

TEST(UpgradeScreen, AQuickFingerBuysTheUpgradeAndNotItsDelivery) {
  Play play;
  HaveWon(play, 9, 1000, 50);
  play.Run([] {
    Open().AutoSelectItem(kBoard);
    Driver::Wait(0.5);
    // The first tap buys. The others hit the place where the delivery is then for sale, and must
    // not spend gems until the player has had time to see it.
    TapOften("UIUpgrade/btnUpgrade", 6, 0.5);
    EXPECT_EQ(Saved(kBoard).level, 2);
    EXPECT_EQ(CurrencyManager::GetGem(), 50);
    Driver::Wait(1);
    Driver::Tap("UIUpgrade/btnSpeedUp");
    EXPECT_EQ(CurrencyManager::GetGem(), 47) << "once the purchase was seen, it is for sale";
  });
}

// While a purchase is shown no other machine can be chosen, and its delivery is for sale in the same place.
TEST(UpgradeScreen, WhoeverGoesOnToAnotherMachineTooSoonBuysNoDelivery) {
  Play play;
  HaveWon(play, 9, 1000, 50);
  play.Run([] {
    Open().AutoSelectItem(kBoard);
    Driver::Wait(0.5);
    Vec2 price = PlaceOf("UIUpgrade/btnUpgrade"), another = PlaceOf("UIUpgrade/pot");
    for (Vec2 place : {price, another, price}) TapOften(place, 1, 0.9);
    EXPECT_EQ(Saved(kBoard).level, 2);
    EXPECT_EQ(CurrencyManager::GetGem(), 50);
  });
}

TEST(UpgradeScreen, AVideoEndsTheDeliveryThoughTheScreenHasClosed) {
  Play play;
  HaveWon(play, 9, 1000, 50);
  play.RunEngine([] {
    // 60 seconds outlast the waits below, 42 in all at most, so the video has to end the delivery.
    DataManager::Get().GetDataUpgrade(kRest).SaveModel(
        {kBoard, 2, DateTime::Now().AddSeconds(60).ToString()});
    DataManager::Get().currency.SetDisableInterAds(1);  // they would come first
  });
  play.Run([] {
    UpgradeController& screen = Open();
    screen.AutoSelectItem(kBoard);
    Device::Steer("advert", "ok");
    AllAdsManager::Instance().DoStart();
    Driver::Until("UIUpgrade/btnGetForFree", 5);
    Driver::Tap("UIUpgrade/btnGetForFree");
    // Closes the screen before the video has paid out, so the reward must not depend on it.
    screen.OnHideAnimation();
    Driver::Wait(6);
    EXPECT_FALSE(UpgradeController::Instance());
    EXPECT_FALSE(UpgradeDelivery(kRest, Row(kBoard, 2)).IsOnItsWay());
  });
}

TEST(UpgradeScreen, ADeliveryWaitsUntilNothingCoversItsScreen) {
  Play play;
  HaveWon(play, 9, 1000, 50);
  play.RunEngine([] {
    DataManager::Get().GetDataUpgrade(kRest).SaveModel(
        {kBoard, 2, DateTime::Now().AddSeconds(20).ToString()});
  });
  play.Run([] {
    Open();
    UIUtils::OfferGems(100);
    // The 20 seconds run out here, but the gem offer lies on top and holds the box back.
    Driver::Wait(30);
    EXPECT_FALSE(Driver::IsShown("UIUpgradeClaim"));
    Driver::Tap("UISmallIAP/btnClose");
    Driver::Wait(2);
    EXPECT_TRUE(Driver::IsShown("UIUpgradeClaim"));
  });
}

TEST(UpgradeScreen, ADeliveryThatArrivesWhileThePlayerIsAwayWaitsOnTheMap) {
  Play play;
  HaveWon(play, 9, 1000, 50);
  play.RunEngine([] {
    DataUpgrade& upgrades = DataManager::Get().GetDataUpgrade(kRest);
    std::string past = DateTime::Now().AddSeconds(-5).ToString();
    upgrades.SaveModel({kPot, 2, past});
    upgrades.SaveModel({kBoard, 2, past});
  });
  play.Run([] {
    std::set<int> counted;
    // Subscribed before the boxes open, or their events would be missed. The set tells that both
    // machines were counted, not how often.
    EventManager::Subscribe<UpgradeItemEvent>(nullptr,
                                              [&](UpgradeItemEvent event) { counted.insert(event.id); });
    Driver::Until("UIUpgradeClaim/btnClaim", 40);
    EXPECT_EQ(InKitchen("pot") + InKitchen("board"), 4) << "both boxes have opened by themselves";
    EXPECT_EQ(counted, (std::set{kPot, kBoard})) << "goals count each";
    Driver::Wait(0.2);
    Driver::Tap("UIUpgradeClaim/btnClaim");
    Driver::Wait(1);
    EXPECT_FALSE(Driver::IsShown("UIUpgradeClaim"));
  });
}

TEST(UpgradeScreen, ADeliveryThatArrivesWhileALevelIsChosenIsInItsKitchen) {
  Play play;
  HaveWon(play, 9, 1000, 50);
  play.Run([] {
    Driver::Until("UIMap/btnPlay2", 30);
    MapController::Instance()->ClearAllAutoPopup();
    Driver::Wait(1);
    Driver::Tap("UIMap/btnPlay2");
    Driver::Wait(1);
    // Saved only now, with the level's window open, so the arrival is met on the way into the
    // level and not on the map.
    DataManager::Get().GetDataUpgrade(kRest).SaveModel(
        {kBoard, 2, DateTime::Now().AddSeconds(-5).ToString()});
    Driver::Tap("UILevelGoal/btnPlay");
    Driver::Until("UIUpgradeClaim/btnClaim", 6);
    EXPECT_EQ(InKitchen("board"), 2);
    Driver::Wait(0.2);
    Driver::Tap("UIUpgradeClaim/btnClaim");
    Driver::Until("UiCanvasGameplay/btnPause", 20);
  });
}

TEST(UpgradeScreen, MissingCoinsArePaidInGemsIfThePlayerAgrees) {
  Play play;
  HaveWon(play, 9, 40, 100);
  play.Run([] {
    Open().AutoSelectItem(kNoodle);
    Driver::Wait(0.5);
    Driver::Tap("UIUpgrade/btnUpgrade");
    Driver::Wait(1);
    int missing = Row(kNoodle, 2).costCoin - 40;
    EXPECT_EQ(Driver::TextOf("UIUpgradeConvert/txtCoinYouNeed"), std::to_string(missing));
    Driver::Tap("UIUpgradeConvert/btnClose");
    Driver::Wait(1);
    EXPECT_EQ(Saved(kNoodle).level, 1);
    Driver::Tap("UIUpgrade/btnUpgrade");
    Driver::Wait(1);
    Driver::Tap("UIUpgradeConvert/btnBuy");
    EXPECT_EQ(Saved(kNoodle).level, 2);
    EXPECT_EQ(InKitchen("noodle"), 2) << "there at once";
    EXPECT_EQ(CurrencyManager::GetCoin(1), 0);
    // Adding 9 before the division rounds up: 61 missing coins would cost 70 / 10 = 7 gems, and 60
    // would cost 6.
    EXPECT_EQ(CurrencyManager::GetGem(), 100 - (missing + 9) / 10) << "ten coins for a gem";

    // Too few of both are asked for together.
    const UpgradeData& next = Row(kNoodle, 3);
    // Makes sure that 5 gems are too few. The window shows the whole bill without deducting them:
    // 95 coins and 8 gems would read 10 + 8 = 18.
    ASSERT_GT(next.costGem, 5);
    DataManager::Get().SetGem(5);
    Driver::Until("UIUpgradeClaim/btnClaim", 6);
    Driver::Wait(0.2);
    Driver::Tap("UIUpgradeClaim/btnClaim");
    Driver::Wait(2);
    Driver::Tap("UIUpgrade/btnUpgradeBig");
    Driver::Wait(1);
    EXPECT_EQ(Driver::TextOf("UIUpgradeConvert/txtGem"),
              std::to_string((next.costCoin + 9) / 10 + next.costGem));
  });
}

TEST(UpgradeScreen, EachMarkOfTheBarPaysItsGiftOnce) {
  Play play;
  HaveWon(play, 20, 0, 0);
  play.RunEngine([] {
    // Seven machines at level 3 are two steps each above level 1: 14 on the bar, enough for two
    // marks.
    for (int id = 1; id <= 7; ++id) DataManager::Get().GetDataUpgrade(kRest).SaveModel({id, 3, "", 1});
  });
  play.Run([] {
    Open();
    Driver::Until("UIGiftBox/txtTap", 10);
    // The gems are booked when the box appears, before the claim is tapped. So the killed run has
    // its 5 already, and the next adds only the second gift of 10.
    EXPECT_EQ(CurrencyManager::GetGem(), 5);
    Play::Kill();
  });
  play.Run([] {
    Open();
    Driver::Until("UIGiftBox/txtTap", 10);
    EXPECT_EQ(CurrencyManager::GetGem(), 15) << "the second gift, not the first again";
    Driver::Tap("UIGiftBox/btnClaim");
    Driver::Wait(5);
    EXPECT_EQ(Driver::TextOf("upgradeProgress/txtProgress"), "14/24");
    EXPECT_EQ(CurrencyManager::GetGem(), 15);
  });
}

TEST(UpgradeScreen, AnUpgradeBoughtWhileTheGiftFliesDoesNotBringItAgain) {
  Play play;
  HaveWon(play, 20, 0, 0);
  play.RunEngine([] {
    // Three machines with two steps each make 6, which reaches the first mark but not the second.
    for (int id = 1; id <= 3; ++id) DataManager::Get().GetDataUpgrade(kRest).SaveModel({id, 3, "", 1});
  });
  play.Run([] {
    Open();
    Driver::Wait(0.2);
    // The mark must count as paid while the gift still flies, or this update would pay it a second
    // time.
    EventManager::Fire(UpdateUpgradeProgress{});  // its bar is full after the gift has landed
    Driver::Until("UIGiftBox/txtTap", 10);
    Driver::Wait(3);
    EXPECT_EQ(CurrencyManager::GetGem(), 5);
    Driver::Tap("UIGiftBox/btnClaim");
    Driver::Wait(4);
    EXPECT_FALSE(Driver::IsShown("UIGiftBox"));
  });
}

TEST(UpgradeDelivery, CostsWhatTheTimeLeftCosts) {
  EngineTest engine;
  TableManager::Instance().Init();
  auto& prices = TableManager::Instance().tableGlobal->upgradeDeliveryPrices;
  prices.clear();
  // Without a price list the delivery is not free but costs 100.
  EXPECT_EQ(UpgradeDelivery::CalculateGemDeliveryCost(10), 100);
  // A row holds the first second, the last second and the price, both ends included: 300 costs 5
  // and 301 costs 20. 3650 falls into the gap after 3600 and costs 1; 8000 is past the last row
  // and takes its 40.
  prices = {{0, 300, 5}, {301, 3600, 20}, {3700, 7200, 40}};
  const int expected[][2] = {{300, 5}, {301, 20}, {3600, 20}, {3650, 1}, {8000, 40}};
  for (auto [seconds, price] : expected)
    EXPECT_EQ(UpgradeDelivery::CalculateGemDeliveryCost(seconds), price) << seconds;
}

TEST(UpgradeDelivery, AnAdvertHalvesALongOneAndEndsAShortOne) {
  Play play;
  play.RunEngine([] {
    TableManager::Instance().Init();
    // Made before the finish time is saved, yet it follows both rounds, because it reads the save
    // anew on each call.
    const UpgradeDelivery delivery(kRest, Row(kBoard, 2));
    // Half of 7201 is 3600.5, expected as 3601, while 600 drop to nothing. The tolerance of 1
    // allows for a second that passes meanwhile.
    const int expected[][2] = {{7201, 3601}, {600, 0}};
    for (auto [before, after] : expected) {
      DataManager::Get().GetDataUpgrade(kRest).SaveModel(
          {kBoard, 2, DateTime::Now().AddSeconds(before).ToString()});
      int left = delivery.SecondsLeft();
      delivery.WatchAdSuccess();
      EXPECT_NEAR(delivery.SecondsLeft(), after, 1) << left;
      EXPECT_EQ(delivery.IsOnItsWay(), after > 0);
    }
    EXPECT_EQ(Saved(kBoard).w_ad, 1);
  });
}

TEST(UpgradeDelivery, AClockThatWasSetBackDoesNotHoldItUp) {
  Play play;
  play.RunEngine([] {
    TableManager::Instance().Init();
    const UpgradeData& row = Row(kBoard, 2);
    const UpgradeDelivery delivery(kRest, row);
    DataManager::Get().GetDataUpgrade(kRest).SaveModel(
        {kBoard, 2, DateTime::Now().AddSeconds(row.timeDelivery).ToString()});
    // A year back in milliseconds, 86'400'000 to the day; LL keeps the product of about 31.5
    // billion from overflowing an int. The delivery then seems a year away, until FollowClock cuts
    // it to its full length at most.
    Time::ShiftDeviceClock(-86'400'000LL * 365);
    EXPECT_GT(delivery.SecondsLeft(), 1'000'000);
    UpgradeDelivery::FollowClock(kRest);
    EXPECT_LE(delivery.SecondsLeft(), row.timeDelivery);
    EXPECT_TRUE(delivery.IsOnItsWay());
  });
}

TEST(UpgradeDelivery, BuyingOnBeforeTheClaimLosesNothing) {
  Play play;
  HaveWon(play, 9, 2000, 50);
  play.RunEngine([] {
    DataManager::Get().GetDataUpgrade(kRest).SaveModel(
        {kBoard, 2, DateTime::Now().AddSeconds(-5).ToString()});
    EXPECT_EQ(InKitchen("board"), 1);
    const UpgradeDelivery earlier(kRest, Row(kBoard, 2));
    // The save has one row per machine, so level 3 replaces level 2 in it. The purchase must put
    // the arrived level into the kitchen first.
    ASSERT_TRUE(UpgradePurchase(kRest, 1, 10).Buy(Row(kBoard, 3)));
    EXPECT_EQ(InKitchen("board"), 2) << "the level that had arrived";
    // It stands for level 2 while the save now holds 3. If it could claim, level 3 would arrive
    // without its delivery.
    EXPECT_FALSE(earlier.Claim()) << "an old box does not bring the new level";
    EXPECT_EQ(InKitchen("board"), 2);
  });
}
