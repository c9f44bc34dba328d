/*
 * Tests the cupcake bakery and the piggy bank, partly by taps on the bakery's popup and partly by
 * calls to their managers. Where a test needs its own sizes or amounts, it writes them into the
 * loaded tables first and opens the popup afterwards. Time moves in two ways: Time::Advance lets
 * it really pass, while Time::ShiftDeviceClock only turns the phone's clock, which the bakery must
 * ignore and the piggy bank follows.
 */
#include <gtest/gtest.h>

#include "engine/time/Time.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/tables/TableCupcakeBakery.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TablePiggyBank.h"
#include "game/monetisation/bakery/CupcakeBakeryManager.h"
#include "game/monetisation/bakery/UICupcakeBakery.h"
#include "game/monetisation/offers/PiggyBankManager.h"
#include "game/ui/popups/Popups.h"
#include "tests/game/TapOften.h"
#include "tests/game/monetisation/InGame.h"

class Bakery : public InGame {};
class PiggyBank : public InGame {};

using Oven = CupcakeBakeryManager;

TEST_F(Bakery, WhatDoesNotFitIsAskedFor) {
  CupcakeBakeryData& rules = TableManager::Instance().tableCupcakeBakery->configs;
  DataManager::Get().SetGem(100);
  rules.cakeToGet = 5;
  rules.capacityLevel = {{0, 1, 20, 0}, {1, 2, 30, 50}};
  // Brings the stock to exactly 18, whatever it was. With room for 20 and 5 cakes to get, 2 fit,
  // so the popup has to ask before it drops the other 3.
  CurrencyManager::AddBooster(BoostType::Cupcake, 18 - Oven::GetStock());
  Popups::Open<UICupcakeBakery>();
  Driver::Wait(1);
  Driver::Tap("overPanel/btnGet");
  Driver::Wait(0.6);
  EXPECT_NE(Driver::TextOf("uiNowStored/txtTakeSome").find("2"), std::string::npos);
  Driver::Tap("uiNowStored/btnTakeSome");
  Driver::Wait(1);
  EXPECT_EQ(Oven::GetStock(), 20);
  // Taking a part counts as collecting: the next baking starts with its full time.
  EXPECT_NEAR(Oven::GetTimeRemaining(), rules.cooldownTime, 3);

  Driver::Tap("overPanel/btnGetNow");
  Driver::Wait(1);
  EXPECT_TRUE(Driver::IsShown("UIMsgBox")) << "the shelf is full";
  EXPECT_EQ(Oven::GetStock(), 20);
}

TEST_F(Bakery, SellsNoRoomThatStillLeavesNone) {
  DataManager::Get().SetGem(1000);
  TableManager::Instance().tableCupcakeBakery->configs.capacityLevel = {{0, 1, 12, 0}, {1, 2, 18, 50}};
  // The next size holds 18. With 27 or 18 in stock the shelf would still be full after the
  // upgrade, with 17 one place would be free. The case that sells comes last, since it changes the
  // capacity.
  for (auto [stock, isSold] : {std::pair{27, false}, {18, false}, {17, true}}) {
    CurrencyManager::SetBooster(BoostType::Cupcake, stock);
    Popups::Open<UICupcakeBakery>();
    Driver::Wait(1);
    EXPECT_EQ(Driver::IsShown("storagePanel/btnUpgrade"), isSold) << stock;
    EXPECT_EQ(Driver::IsShown("storagePanel/txtTooSmall"), !isSold) << stock;
    EXPECT_EQ(Oven::UpgradeCapacity(), isSold);
    PopupManager::Instance().CloseAllPopups();
    Driver::Wait(0.5);
  }
}

// The bakery is back below the box, with its price under the finger.
TEST_F(Bakery, WhoeverTapsBoughtGemsIntoThePurseSpendsNone) {
  DataManager::Get().SetGem(0);
  Popups::Open<UICupcakeBakery>();
  Driver::Wait(1);
  Driver::Tap("overPanel/btnGet");
  Driver::Wait(1);
  Driver::Tap("overPanel/btnGetNow");
  Driver::Wait(1);
  Driver::Tap("UISmallIAP/btnBuy");
  Driver::Wait(0.5);
  Driver::Tap("Store/card/btnBuy");
  Driver::Until("UIGiftBox/txtTap", 9);
  // Read while the gift box is up. The taps that close it fall where btnGetNow lies, so a tap that
  // got through would lower this number.
  int gems = CurrencyManager::GetGem();
  TapOften("overPanel/btnGetNow", 15, 0.3);
  EXPECT_FALSE(Driver::IsShown("UIGiftBox"));
  EXPECT_EQ(CurrencyManager::GetGem(), gems);
}

TEST_F(Bakery, AQuickFingerTakesTheFreeCakesAndBuysNoMore) {
  DataManager::Get().SetGem(100);
  CurrencyManager::SetBooster(BoostType::Cupcake, 0);
  Popups::Open<UICupcakeBakery>();
  Driver::Wait(1);
  // After the first tap btnGetNow is there with its price, and the other two taps must not buy
  // anything.
  TapOften("overPanel/btnGet", 3, 0.5);
  Driver::Wait(1);
  EXPECT_GT(Oven::GetStock(), 0);
  EXPECT_TRUE(Driver::IsShown("overPanel/btnGetNow"));
  EXPECT_EQ(CurrencyManager::GetGem(), 100);
}

TEST_F(Bakery, BakesByAClockThatNobodyMoves) {
  DataManager::Get().SetGem(100);
  Oven::SetBakingTime();
  int whole = Oven::GetTimeRemaining();
  for (int64_t day : {86'400'000, -2 * 86'400'000}) {
    Time::ShiftDeviceClock(day);
    EXPECT_EQ(Oven::GetTimeRemaining(), whole);
  }
  DataCommon& saved = DataManager::Get().common;
  std::string end = saved.BakingTime();
  // An end so far away cannot come from a baking time, so it has to count as over.
  saved.SetBakingTime("2090/01/01 00:00:00");
  EXPECT_LT(Oven::GetTimeRemaining(), 1) << "it was put in while the clock was wrong";
  saved.SetBakingTime(end);
  std::vector<int> prices;
  // One price for each hour left. Four entries mean that baking takes more than three hours and at
  // most four, and the price falls by 6 an hour.
  for (int left = whole; left > 0; left -= 3600) {
    prices.push_back(Oven::GetGemToSkip());
    Time::Advance(3600);
  }
  EXPECT_EQ(prices, (std::vector{24, 18, 12, 6}));
  EXPECT_EQ(Oven::GetGemToSkip(), 0);

  int stock = Oven::GetStock();
  EXPECT_TRUE(Oven::Collect());
  EXPECT_EQ(CurrencyManager::GetGem(), 100) << "what is done costs nothing";
  // The first Collect started a new baking, so the second one skips its whole time for 24 gems,
  // which leaves 76.
  EXPECT_TRUE(Oven::Collect());
  EXPECT_EQ(CurrencyManager::GetGem(), 76);
  EXPECT_EQ(Oven::GetStock(), stock + 6);
}

TEST_F(PiggyBank, FillsWaitsAndGoes) {
  PiggyBankData pack;
  pack.id = 1;
  pack.add_amount = 20;
  pack.add_amount_hard_lvl = 45;
  pack.max_amount = 100;
  pack.count_down = 3600;
  pack.reactive_day = 2;
  pack.unlock_at = {1, 1, 1};
  TableManager::Instance().tablePiggyBank->datas = {pack};
  // Wins a level and returns what is in the bank afterwards.
  auto win = [](bool isHard = false) {
    PiggyBankManager::AddAmount(isHard);
    return PiggyBankManager::GetCurrentAmount();
  };
  EXPECT_EQ(win(true), 45);
  EXPECT_EQ(win(true), 90);
  // The countdown does not run until the bank is full. At 90 there is none; the next 20 would make
  // 110, are cut to 100 and start the hour, while addedValue still reports the whole 20.
  EXPECT_EQ(PiggyBankManager::GetTimeRemaining(), -1);
  EXPECT_EQ(win(), 100) << "and not more than it holds";
  EXPECT_EQ(PiggyBankManager::addedValue, 20);
  EXPECT_NEAR(PiggyBankManager::GetTimeRemaining(), 3600, 1);
  EXPECT_EQ(win(), 100);

  // The hour of count_down in milliseconds. The bank then goes with what was in it, and comes back
  // empty after the two days of reactive_day.
  Time::ShiftDeviceClock(3'600'000);
  EXPECT_FALSE(PiggyBankManager::CanShowPiggyBankButton());
  EXPECT_EQ(win(), 0) << "it has gone";
  Time::ShiftDeviceClock(2 * 86'400'000);
  EXPECT_TRUE(PiggyBankManager::CanShowPiggyBankButton());
  EXPECT_EQ(win(), 20);
}
