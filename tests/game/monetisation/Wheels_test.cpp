/*
 * Checks the two wheels, one paid with silver loyalty cards and one with coins. A turn takes its
 * price and gives its prize together, and a turn that was begun is kept as owed, so that a crash
 * neither loses nor repeats it. The price of the coin wheel depends on the turns already taken
 * that day, which the tests move on by shifting the device clock.
 */
#include <gtest/gtest.h>

#include "engine/time/Time.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataCurrency.h"
#include "game/data/DataManager.h"
#include "game/data/DataTutorial.h"
#include "game/data/tables/TableManager.h"
#include "game/data/tables/TableWheels.h"
#include "game/monetisation/wheels/SpinController.h"
#include "game/monetisation/wheels/UISpinWheel.h"
#include "game/ui/popups/Popups.h"
#include "tests/game/monetisation/InGame.h"

class Wheels : public InGame {};

static int Cards() { return CurrencyManager::GetLoyaltyCard(RewardType::SilverLoyaltyCard); }

// Bounds are running sums and belong to their own slice: 30 is still in the first, 31 already in
// the second. A number above the last bound gives -1.
TEST_F(Wheels, ANumberFallsOnTheSliceBelowWhoseBoundItLies) {
  const std::vector<int> bounds{30, 55, 100};
  for (auto [number, slot] : {std::pair{1, 0}, {30, 0}, {31, 1}, {56, 2}, {100, 2}, {101, -1}})
    EXPECT_EQ(PrizeWheel::IndexOf(bounds, number), slot) << number;
}

TEST_F(Wheels, ATurnTakesItsPriceWithThePrize) {
  // Nothing but the third slice can be drawn.
  auto& slots = TableManager::Instance().tableLoyalty->silver.spin_datas;
  for (size_t i = 0; i < slots.size(); ++i) slots[i] = {i < 2 ? 0 : 100, {{RewardType::Gem, 7}}};
  DataManager::Get().currency.SetSilverLoyaltyCard(2);
  DataManager::Get().common.SetInt("fr_spin", 1);
  UISpinWheel::Open(SpinWheelType::Silver);
  Driver::Wait(1);
  // Two cards pay for two turns: 2 to 1, then 1 to 0. Halfway through each turn neither cards nor
  // gems have moved.
  for (int turn = 0; turn < 2; ++turn) {
    int gems = CurrencyManager::GetGem();
    Driver::Tap("UISpinWheelSilver/btnSpin");
    Driver::Wait(2);
    EXPECT_EQ(Cards(), 2 - turn) << "whoever leaves now has lost nothing";
    EXPECT_EQ(CurrencyManager::GetGem(), gems);
    Driver::Wait(2);
    EXPECT_EQ(Cards(), 1 - turn);
    EXPECT_EQ(CurrencyManager::GetGem(), gems + 7);
    // Four full turns of -360 less 112.5 degrees. Both turns draw the same slice and must end at
    // the same angle, so the rotation does not add up.
    EXPECT_NEAR(Driver::Find("prizeWheel/wheel")->Rotation().z, -1327.5, 0.01);
    // Leaving with the back button must close the result just as collecting does.
    turn == 0 ? Driver::Tap("UISpinWheelSilver/btnCollect") : App::onBackButton();
    Driver::Wait(2.5);
    EXPECT_FALSE(Driver::IsShown("UISpinWheelSilver/btnCollect"));
  }
  Driver::Tap("UISpinWheelSilver/btnSpin");
  Driver::Wait(4);
  EXPECT_FALSE(Driver::IsShown("UISpinWheelSilver/btnCollect")) << "no cards are left";

  slots.back().ratio = 0;
  // With every ratio at 0 no slice can be drawn, so the turn must not start and the card stays.
  for (auto& slot : slots) slot.ratio = 0;
  DataManager::Get().currency.SetSilverLoyaltyCard(1);
  Driver::Tap("UISpinWheelSilver/btnSpin");
  Driver::Wait(4);
  EXPECT_EQ(Cards(), 1) << "a table without a prize to draw";
}

TEST(WheelTurns, CountEvenWhenTheGameEndsBeforeTheWheelStops) {
  Play play;
  play.RunEngine([] { DataManager::Get().GetDataMap(1).SetLevel(3); });
  play.Run([] {
    WaitForQuietMap();
    // All slices pay the same, so the result does not depend on the draw.
    for (auto& slot : TableManager::Instance().tableLoyalty->silver.spin_datas)
      slot = {100, {{RewardType::Gem, 7}}};
    DataManager::Get().currency.SetSilverLoyaltyCard(2);
    DataManager::Get().common.SetInt("fr_spin", 1);
    UISpinWheel::Open(SpinWheelType::Silver);
    Driver::Wait(1);
    Driver::Tap("UISpinWheelSilver/btnSpin");
    Driver::Wait(1);
    // One second after the tap the wheel is still turning and nothing has been paid.
    Play::Kill();
  });
  // The first start settles the turn: one card gone, 7 gems gained. The second start must not
  // settle it again.
  for (int run = 0; run < 2; ++run)
    play.Run([] {
      WaitForQuietMap();
      EXPECT_EQ(Cards(), 1);
      EXPECT_EQ(CurrencyManager::GetGem(), 7);
    });
}

TEST_F(Wheels, TheCoinWheelCostsMoreWithEachTurnOfADay) {
  std::vector<int> prices;
  for (int i = 0; i < 6; ++i) {
    prices.push_back(SpinManager::GetPriceToSpin());
    SpinManager::SaveDataSpin(prices.back());
  }
  EXPECT_EQ(prices, (std::vector{0, 200, 400, 800, 1100, 1500}));
  // 86,400,000 milliseconds are one day, after which the first turn is free again.
  Time::ShiftDeviceClock(86'400'000);
  EXPECT_EQ(SpinManager::GetPriceToSpin(), 0);
}

TEST_F(Wheels, TheCoinWheelTakesAndPaysTheCoinsOfTheRegionThatIsPlayed) {
  DataManager::Get().SetUnLock(4, 1);  // in the second region
  for (ModelSpinWheel& slot : TableSpinWheel::InForce()->spinData) slot.rewards = {{RewardType::Coin, 300}};
  for (int region : {1, 2}) DataManager::Get().SetCoin(region, 5000);
  // Uses up the free turn, so that the next one has a price. By the prices above that is 200,
  // which leaves 5000 - 200 + 300 = 5100 in the first region.
  SpinManager::SaveDataSpin(0);
  int price = SpinManager::GetPriceToSpin();
  Popups::Open<SpinController>();
  Driver::Wait(1.5);
  Driver::Tap("UISpinWheel/btnSpin");
  Driver::Until("UISpinWheel/btnCollect", 10);
  EXPECT_EQ(CurrencyManager::GetCoin(1), 5000 - price + 300);
  EXPECT_EQ(CurrencyManager::GetCoin(2), 5000);
}

TEST_F(Wheels, ATurnThatIsSettledTheNextDayIsNoneOfThatDay) {
  DataManager::Get().SetCoin(1, 5000);
  // With no turn before, the owed one is free; after three it costs 800. In both cases the price
  // is taken the next day, while that day's own first turn stays free.
  for (int turnsBefore : {0, 3}) {
    for (int i = 0; i < turnsBefore; ++i) SpinManager::SaveDataSpin(SpinManager::GetPriceToSpin());
    int coins = CurrencyManager::GetCoin(1), price = SpinManager::GetPriceToSpin();
    OwedTurn{PaidWheel::Coins, price, 1, {}}.Save();
    Time::ShiftDeviceClock(86'400'000);
    OwedTurn::Settle();
    EXPECT_EQ(CurrencyManager::GetCoin(1), coins - price);
    EXPECT_EQ(SpinManager::GetPriceToSpin(), 0);
  }
}

TEST_F(Wheels, GemsSpentAddUpToSilverCards) {
  DataManager::Get().SetGem(1000);
  // One card for each 100 gems, with the rest carried over: the sums are 60, 120, 120, 200 and
  // 450, which make 0, 1, 1, 2 and 4 cards.
  for (auto [spent, cards] : {std::pair{60, 0}, {60, 1}, {0, 1}, {80, 2}, {250, 4}}) {
    CurrencyManager::CostGem(spent);
    EXPECT_EQ(Cards(), cards) << spent;
  }
}

TEST_F(Wheels, TheCoinWheelsLessonTurnsItOnlyForFree) {
  Driver::Wait(1);
  // With a turn already taken today the next would cost coins, so the lesson must not start. With
  // none it leads through the free turn.
  for (int turnsOfToday : {1, 0}) {
    for (const char* lesson : {"mtut_spin", "mtut_spin_end"}) DataManager::Get().tutorial.SetInt(lesson, 0);
    DataManager::Get().common.SetInt("csp", turnsOfToday);
    DataManager::Get().SetCoin(1, 5000);
    Popups::Open<SpinController>();
    Driver::Wait(1.5);
    EXPECT_EQ(Lessons::Follow(), turnsOfToday == 0);
    if (turnsOfToday == 0) {
      Driver::Until("UISpinWheel/btnCollect", 10);
      Driver::Wait(1);
      // Not less than before, because the turn cost nothing; the prize depends on the draw.
      EXPECT_GE(CurrencyManager::GetCoin(1), 5000);
      Driver::Tap("UISpinWheel/btnCollect");
      Driver::Wait(2);
      EXPECT_EQ(Lessons::FollowAll(), 1);
    }
    Driver::Tap("UISpinWheel/btnClose");
    Driver::Wait(1);
  }
}
