/*
 * Checks how a level ends: what a win or a loss pays, which offer opens when time, guests or
 * patience run out, and what boosters, gems and lives are charged. The tests run inside a real
 * level through InLevel and set the counters in GamePlayManager::dataCount next to the goals in
 * currentLevelData, so that a wanted ending is one step away. They then call the handler of that
 * ending, or let the clock run out, and look at the popups. Counters, chosen boosters and the
 * previous state are static and shared with the game, so they have to be set before the handler is
 * called.
 */
#include <gtest/gtest.h>

#include "game/data/DataFashion.h"
#include "game/data/HeartManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableLevels.h"
#include "game/data/tables/TableManager.h"
#include "game/gameplay/APIManager.h"
#include "game/gameplay/customers/CustomerManager.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/results/LevelResult.h"
#include "game/level_screens/start/LevelCharge.h"
#include "game/ui/popups/UIConstants.h"
#include "tests/game/Player.h"
#include "tests/game/level_screens/InLevel.h"

using GamePlay::GamePlayManager;
using GamePlay::GamePreviousState;

static bool IsOpen(const char* popup) { return PopupManager::Instance().IsActivePopup(popup); }
static int InstantCooks() { return CurrencyManager::GetBoosterQuantity(BoostType::InstantCook); }

TEST(LevelEnd, AWonLevelIsPaidInTheSameFrameAndLeadsToTheMap) {
  InLevel(11, [](GamePlayManager& level) {
    constexpr int kSailor = 5;  // earns a tenth more, but only in this restaurant
    DataManager::Get().fashion.SetCurrentWaiter(kSailor);
    int coins = CurrencyManager::GetCoin(1);
    GamePlayManager::dataCount.gold = 120;
    int reward = LevelResult::CountReward(level.currentLevelData, GamePlayManager::dataCount).total;
    // The waiter's tenth is rounded down: a total of 125 would become 137.
    reward += reward / 10;
    level.HandleGameWin();
    // No frame has run since the win, so the coins can't depend on the popup that shows them.
    EXPECT_EQ(CurrencyManager::GetCoin(1), coins + reward);
    EXPECT_EQ(DataManager::Get().GetDataMap(2).Level(), 11);
    Driver::Wait(6);
    App::onBackButton();
    for (int i = 0; i < 60 * 20 && Scenes::Active() != "Map"; ++i) App::Step(Driver::kFrame);
    Driver::Wait(1);
    EXPECT_EQ(Scenes::Active(), "Map");
    EXPECT_FALSE(IsOpen(UIConstants::UIGameWin));
    EXPECT_FALSE(level.IsPause());
    // Leaving the victory popup with the back button must not pay a second time.
    EXPECT_EQ(CurrencyManager::GetCoin(1), coins + reward);
  });
}

TEST(LevelEnd, ARetryStaysInTheLevelAndChargesWhatWasPicked) {
  InLevel(11, [](GamePlayManager& level) {
    int coins = CurrencyManager::GetCoin(1);
    GamePlayManager::dataCount.gold = 120;
    int consolation = LevelResult::CountConsolation(level.currentLevelData, GamePlayManager::dataCount);
    level.HandleGameLose();
    EXPECT_GT(consolation, 0);
    EXPECT_EQ(CurrencyManager::GetCoin(1), coins + consolation);
    Driver::Wait(1);
    Driver::Tap("UIGameLose/btnPlay");
    Driver::Wait(1);
    // Keeps hold of the kitchen to prove later that the retry goes on in the same one and loads no
    // scene.
    Ref<Node> kitchen = level.objGamePlay;
    Driver::Tap("UILevelGoal/instantCook/btnUse");
    // Picking a booster only marks it. It is charged when the level starts.
    EXPECT_EQ(InstantCooks(), 2);
    Driver::Tap("UILevelGoal/btnPlay");
    EXPECT_EQ(InstantCooks(), 1);
    EXPECT_TRUE(GamePlayManager::boostData.instantCook);
    EXPECT_TRUE(level.IsInGame());
    EXPECT_EQ(Scenes::Active(), "GamePlay");
    EXPECT_TRUE(kitchen && kitchen.Get() == level.objGamePlay.Get());
    Driver::Wait(1);
    EXPECT_FALSE(IsOpen(UIConstants::UILevelGoal));
    // Asked again once the popup is gone, so that a second charge during its closing would show.
    EXPECT_EQ(InstantCooks(), 1);
  });
}

TEST(LevelEnd, ClosingTheGoalInsteadKeepsTheBoostersAndLeadsToTheMap) {
  InLevel(11, [](GamePlayManager& level) {
    level.HandleGameLose();
    Driver::Wait(1);
    Driver::Tap("UIGameLose/btnPlay");
    Driver::Wait(1);
    Driver::Tap("UILevelGoal/instantCook/btnUse");
    Driver::Tap("UILevelGoal/btnClose");
    for (int i = 0; i < 60 * 20 && Scenes::Active() != "Map"; ++i) App::Step(Driver::kFrame);
    Driver::Wait(1);
    EXPECT_EQ(Scenes::Active(), "Map");
    EXPECT_EQ(InstantCooks(), 2);
    // The choice has to be forgotten along with the level, or the next one would begin with a
    // booster that was not paid for.
    EXPECT_FALSE(GamePlayManager::boostData.instantCook);
    EXPECT_FALSE(level.IsPause());
  });
}

TEST(LevelEnd, ARefusedOfferLosesEvenWithTheGoalReached) {
  InLevel(11, [](GamePlayManager& level) {
    // Puts the counters far beyond the goal. The missed order still decides, so refusing the
    // chance must lose and must not fall through to a win.
    GamePlayManager::dataCount.gold = GamePlayManager::dataCount.smile = GamePlayManager::dataCount.dish =
        9999;
    GamePlayManager::previousState = GamePreviousState::MissOrder;
    level.CallNeedSecondChance();
    Driver::Wait(1);
    Driver::Tap("UISecondChance/btnClose");  // warns first: a life is at stake
    EXPECT_FALSE(level.HasGameResult());
    Driver::Wait(1);
    Driver::Tap("UISecondChance/btnClose");
    Driver::Wait(1);
    EXPECT_TRUE(IsOpen(UIConstants::UIGameLose));
    EXPECT_FALSE(IsOpen(UIConstants::UIGameWin));
    EXPECT_EQ(DataManager::Get().GetDataMap(2).Level(), 10);
  });
}

TEST(LevelEnd, MoreTimeIsPaidOnceAndOnlyWithEnoughGems) {
  InLevel(11, [](GamePlayManager& level) {
    // 50 gems are too few for the price of 67, and without a booster in stock the popup has to
    // sell one.
    DataManager::Get().SetGem(50);
    CurrencyManager::SetBooster(BoostType::NMT, 0);
    level.PauseGame(false);
    PopupManager::Instance().OpenPopup(UIConstants::UINeedMoreTime);
    Driver::Wait(1);
    int seconds = UiTopbarGameplay::Instance()->GetTimeRemain();
    Driver::Tap("UINeedMoreTime/btnBuy");
    EXPECT_EQ(CurrencyManager::GetGem(), 50);
    // The offer of gems opens on top, and the level must stay paused beneath it.
    EXPECT_TRUE(level.IsPause());
    PopupManager::Instance().ClosePopups(UIConstants::UISmallIAP);
    DataManager::Get().SetGem(200);
    Button* buy = Driver::Find("UINeedMoreTime/btnBuy")->GetComponent<Button>();
    // Two presses with no frame between them: the second must find the deal done. 200 gems become
    // 133, and the clock gains 30 seconds once.
    buy->Press();
    buy->Press();
    EXPECT_EQ(CurrencyManager::GetGem(), 200 - 67);
    EXPECT_FALSE(level.IsPause());
    EXPECT_EQ(UiTopbarGameplay::Instance()->GetTimeRemain(), seconds + 30);
  });
}

// The level has nobody left to serve, and time for more.
static void RunOutOfGuests(GamePlayManager& level) {
  // With one in stock the offer shows a button to use it.
  CurrencyManager::SetBooster(BoostType::NMC, 1);
  // Marks all guests of the level as both come and served, so that the check finds nobody to wait
  // for.
  GamePlayManager::dataCount.num_cus = level.countCusCreat = level.currentLevelData.num_cus;
  CustomerManager::Instance()->HideAllCus();
  level.CheckGameResult();
  Driver::Wait(1);
}

// The last guest has got his order, and needs a moment to leave.
static void ServeTheLast(GamePlayManager& level) {
  while (CustomerManager::Instance()->GetListCusOrder().empty()) App::Step(Driver::kFrame);
  // One short of the total, so that the guest served below is the last one.
  GamePlayManager::dataCount.num_cus = level.currentLevelData.num_cus - 1;
  level.countCusCreat = level.currentLevelData.num_cus;
  CustomerController& last = *CustomerManager::Instance()->GetListCusOrder().front();
  // The other guests go, so that nobody but the last can hold the level open.
  for (const auto& guest : CustomerManager::Instance()->listCustomer)
    if (guest.Get() != &last) guest->DestroyCus();
  for (const std::string& dish : FoodOrder(last.dataBaseFood)) last.SetStatusServeDone(dish);
}

TEST(LevelEnd, WhatBurnsOnceAllAreServedCostsNothing) {
  struct {
    bool isServed;
    int missing;
    const char* opens;
  } cases[] = {{true, 0, UIConstants::UIGameWin},
               {true, 1, UIConstants::UINeedMoreCus},  // a second chance would help nobody
               {false, 0, UIConstants::UISecondChance}};
  for (const auto& one : cases)
    InLevel(11, [&](GamePlayManager& level) {
      // From here on a single burnt dish breaks the rule of the level. It counts while a guest
      // still waits; once all are served, the coins decide alone.
      level.currentLevelData.no_fired = 1;
      if (one.isServed) ServeTheLast(level);
      GamePlayManager::dataCount.gold = level.currentLevelData.gold - one.missing;
      level.HandleBurnItem();
      Driver::Wait(1);
      EXPECT_TRUE(IsOpen(one.opens)) << one.opens;
    });
}

TEST(LevelEnd, GuestsAreOfferedThoughTheLastIsStillLeavingWhenTheTimeIsUp) {
  InLevel(11, [](GamePlayManager& level) {
    while (CustomerManager::Instance()->GetListCusOrder().empty()) App::Step(Driver::kFrame);
    UiTopbarGameplay& bar = *UiTopbarGameplay::Instance();
    // Waits for the next tick of the clock, so that the second left over below is a whole one.
    for (int before = bar.countTime; bar.countTime == before;) App::Step(Driver::kFrame);
    // Leaves exactly one second: with 60 on the clock this adds -59.
    bar.AddTime(1 - bar.GetTimeRemain());
    // About 0.2 seconds are left when the last guest gets his order, so the time runs out while he
    // is leaving.
    Driver::Wait(0.8);
    ServeTheLast(level);
    GamePlayManager::dataCount.gold = level.currentLevelData.gold - 1;
    Driver::Wait(1.5);
    // Both guests and time are used up now, so neither offer alone would do. The popup with the
    // video is as good as the one without.
    EXPECT_TRUE(IsOpen(UIConstants::UINeedMoreSpecial) || IsOpen(UIConstants::UINeedMoreSpecialAds));
  });
}

TEST(LevelEnd, MoreGuestsOrderTheDishThatIsMissing) {
  constexpr int kGyoza = 15;
  InLevel(kGyoza, [](GamePlayManager& level) {
    const LevelData& goal = level.currentLevelData;
    GamePlayManager::dataCount.food_1 = goal.food_1_num - 5;
    RunOutOfGuests(level);
    bool hasAdvert = IsOpen(UIConstants::UINeedMoreCusAds);
    // Either popup may open, and both give the same guests.
    Driver::Tap(hasAdvert ? "UINeedMoreCusAds/btnUse" : "UINeedMoreCus/btnUse");
    int ordered = 0;
    // Five dishes are missing and three guests come, so at least one of them has to order the dish
    // more than once.
    for (int guest = 0; guest < 3; ++guest)
      for (const std::string& dish : level.GenerateFoodOrder()) ordered += dish == goal.food_1_type[0];
    EXPECT_GE(ordered, 5);
  });
}

TEST(LevelEnd, NothingIsSoldForALevelThatIsLostAllTheSame) {
  constexpr int kSmiles = 10, kGuests = 3;
  // A guest brings at most 2 smiles, so three more guests can make up for 6 but not for 7.
  for (int missing : {2 * kGuests, 2 * kGuests + 1})
    InLevel(kSmiles, [=](GamePlayManager& level) {
      GamePlayManager::dataCount.smile = level.currentLevelData.smile - missing;
      RunOutOfGuests(level);
      bool canWin = missing <= 2 * kGuests;
      EXPECT_EQ(IsOpen(UIConstants::UINeedMoreCus), canWin) << missing;  // one guest for a video is too few
      EXPECT_EQ(IsOpen(UIConstants::UIGameLose), !canWin) << missing;
    });
}

TEST(LevelEnd, MoreTimeIsSoldOnlyToWhoCanStillWin) {
  constexpr int kDishes = 22;  // 27 in 80 seconds
  for (bool canWin : {true, false})
    InLevel(kDishes, [=](GamePlayManager& level) {
      // Of 27 dishes 15 or 21 are missing. The added time is enough for the first and not for the
      // second.
      GamePlayManager::dataCount.dish = canWin ? 12 : 6;
      UiTopbarGameplay& bar = *UiTopbarGameplay::Instance();
      bar.AddTime(1 - bar.GetTimeRemain());
      Driver::Wait(3);
      // Makes sure that time is what is missing, and that the loss doesn't come from a lack of
      // guests.
      EXPECT_GT(level.currentLevelData.num_cus - level.countCusCreat, 10) << "guests enough, if they came";
      EXPECT_EQ(IsOpen(UIConstants::UINeedMoreTime) || IsOpen(UIConstants::UINeedMoreTimeAds), canWin);
      EXPECT_EQ(IsOpen(UIConstants::UIGameLose), !canWin);
    });
}

TEST(LevelEnd, WhatIsForbiddenIsForgivenOnlyToWhoCanStillWin) {
  // The numbers in the remark are the goals of these levels, in the same order.
  constexpr int kFood = 12, kSmiles = 17, kDishes = 22, kCoins = 26;  // 10, 22, 27 and 1095
  // The guests left are those still to come; the ones in the room are not counted. So 1060 of 1095
  // coins can be won with nobody to come, but 900 can't. With 4 seconds, 23 of 27 dishes are near
  // enough and 4 are not. The endless mode gets its chance whatever was reached.
  struct {
    int level, reached, secondsLeft, guestsLeft;
    bool canWin, isEndless = false;
  } cases[] = {{kDishes, 4, 4, 9, false},  {kDishes, 23, 4, 9, true},   {kDishes, 0, 78, 16, true},
               {kDishes, 8, 40, 0, false}, {kFood, 2, 4, 9, false},     {kFood, 7, 4, 9, true},
               {kSmiles, 3, 4, 9, false},  {kSmiles, 20, 1, 9, true},   {kCoins, 500, 5, 9, false},
               {kCoins, 1060, 5, 0, true}, {kCoins, 900, 50, 0, false}, {kDishes, 4, 0, 0, true, true}};
  for (const auto& one : cases)
    InLevel(one.level, [&](GamePlayManager& level) {
      while (CustomerManager::Instance()->GetListCusOrder().empty()) App::Step(Driver::kFrame);
      auto& count = GamePlayManager::dataCount;
      // All counters get the same value, so one line serves whichever goal the level has.
      count.dish = count.food_1 = count.smile = count.gold = one.reached;
      UiTopbarGameplay& bar = *UiTopbarGameplay::Instance();
      bar.AddTime(one.secondsLeft - bar.GetTimeRemain());
      // Counts the missing guests as come already, which leaves just this many for the rest of the
      // level.
      level.countCusCreat = level.currentLevelData.num_cus - one.guestsLeft;
      if (one.isEndless) GamePlayManager::currentMode = GamePlay::LevelModeType::Endless;
      GamePlayManager::previousState = GamePreviousState::Burn;
      level.CallNeedSecondChance();
      Driver::Wait(1);
      SCOPED_TRACE(std::to_string(one.level) + ": " + std::to_string(one.reached));
      EXPECT_EQ(IsOpen(UIConstants::UISecondChance), one.canWin);
      EXPECT_EQ(IsOpen(UIConstants::UIGameLose), !one.canWin);
    });
}

TEST(LevelEnd, BoughtGuestsCome) {
  InLevel(8, [](GamePlayManager& level) {
    // Counts guests as they are created, so somebody who leaves meanwhile doesn't lower the
    // result.
    auto comeWithin = [&](double seconds) {
      int before = level.countCusCreat;
      Driver::Wait(seconds);
      return level.countCusCreat - before;
    };
    level.countCusCreat = GamePlayManager::dataCount.num_cus = level.currentLevelData.num_cus;
    // Proves that the level has run dry, as otherwise guests who would have come anyway could pass
    // for bought ones.
    ASSERT_EQ(comeWithin(10), 0) << "all have been there";
    CurrencyManager::SetBooster(BoostType::NMC, 0);
    DataManager::Get().SetGem(200);
    level.PauseGame(false);
    PopupManager::Instance().OpenPopup(UIConstants::UINeedMoreCus);
    Driver::Wait(1);
    Driver::Tap("UINeedMoreCus/btnBuy");
    // Exactly the number that the table promises, neither fewer nor a few extra.
    EXPECT_EQ(comeWithin(30), TableGlobal::Get().cusAddNMC);
  });
}

// The clock runs out while the pause popup is still closing.
TEST(LevelEnd, IsNotMissedWhileAPopupCloses) {
  InLevel(11, [](GamePlayManager& level) {
    UiTopbarGameplay& bar = *UiTopbarGameplay::Instance();
    GamePlayManager::dataCount.gold = level.currentLevelData.gold - 100;
    for (int before = bar.countTime; bar.countTime == before;) App::Step(Driver::kFrame);
    bar.AddTime(1 - bar.GetTimeRemain());
    // Leaves about a tenth of a second, which has to outlast the pause and run out soon after it.
    Driver::Wait(0.9);
    Driver::Tap("btnPause");
    Driver::Wait(1);
    Driver::Tap("UIGamePause/btnContinue");
    for (int i = 0; i < 10 && !GamePlayManager::IsFinishCountTime(); ++i) App::Step(Driver::kFrame);
    // Makes sure that the two really overlap. Without that the checks below would prove nothing.
    ASSERT_TRUE(GamePlayManager::IsFinishCountTime() && IsOpen(UIConstants::UIGamePause));
    Driver::Wait(1);
    EXPECT_TRUE(level.IsPause());
    EXPECT_TRUE(IsOpen(UIConstants::UINeedMoreTime) || IsOpen(UIConstants::UINeedMoreTimeAds));
  });
}

TEST(LevelEnd, LeavingTheGameCostsALifeOnlyWhileTheLevelIsOpen) {
  InLevel(11, [](GamePlayManager& level) {
    int hearts = HeartManager::GetHeart();
    App::onQuit();
    EXPECT_EQ(HeartManager::GetHeart(), hearts - 1);
    level.HandleGameWin();
    // The win has closed the level, so a second quit takes no further life.
    App::onQuit();
    EXPECT_EQ(HeartManager::GetHeart(), hearts - 1);
  });
}

TEST(LevelEnd, NobodyComesBehindAnOfferOrAVictory) {
  constexpr int kByTheClock = 18;
  InLevel(kByTheClock, [](GamePlayManager& level) {
    auto comeWithin = [&](double seconds) {
      int before = level.countCusCreat;
      Driver::Wait(seconds);
      return level.countCusCreat - before;
    };
    // Without one in stock the chance has to be bought, which the 100 gems of InLevelOf allow.
    CurrencyManager::SetBooster(BoostType::NSC, 0);
    GamePlayManager::previousState = GamePreviousState::Trash;
    level.CallNeedSecondChance();
    // Guests of this level come by the clock, so one would show within these 15 seconds if it went
    // on behind the popup.
    EXPECT_EQ(comeWithin(15), 0);
    Driver::Tap("UISecondChance/btnBuy");
    EXPECT_GT(comeWithin(15), 0);
    level.HandleGameWin();
    EXPECT_EQ(comeWithin(15), 0);
  });
}

TEST(LevelEnd, WhoHasTooFewGemsIsOfferedTheRest) {
  InLevel(11, [](GamePlayManager& level) {
    DataManager::Get().SetGem(5);
    CurrencyManager::SetBooster(BoostType::Cupcake, 0);
    Driver::Tap("btnCupcake");
    Driver::Wait(1);
    Driver::Tap("UIBuyBoost/btnBuy");
    // The booster costs 30 gems and 5 are there.
    EXPECT_EQ(Driver::TextOf("UISmallIAP/root/content/txtMissing"), "Gems missing: 25");
    PopupManager::Instance().CloseAllPopups();
    Driver::Wait(2);
    CurrencyManager::SetBooster(BoostType::NSC, 0);
    GamePlayManager::previousState = GamePreviousState::Trash;
    level.CallNeedSecondChance();
    Driver::Wait(1);
    Driver::Tap("UISecondChance/btnBuy");
    // The chance costs 67, so 62 are missing after the same 5.
    EXPECT_EQ(Driver::TextOf("UISmallIAP/root/content/txtMissing"), "Gems missing: 62");
    PopupManager::Instance().ClosePopups(UIConstants::UISmallIAP);
    // The stock changes while the popup is open, so it has to turn its button from buying to
    // using.
    CurrencyManager::AddBooster(BoostType::NSC, 1);  // the shop has them, too
    Driver::Wait(1);
    EXPECT_FALSE(Driver::IsShown("UISecondChance/btnBuy"));
    Driver::Tap("UISecondChance/btnUse");
    // The stock is back at 0 while the popup closes, and it must not offer a purchase in that
    // moment.
    EXPECT_FALSE(Driver::IsShown("UISecondChance/btnBuy")) << "it was the last one";
  });
}

TEST(LevelEnd, ALevelThatIsMissingCostsNoBooster) {
  OnMap([] {
    CurrencyManager::SetBooster(BoostType::InstantCook, 2);
    GamePlayManager::boostData.instantCook = true;
    // There is no level 0, so loading has to fail. The booster is taken before that is known,
    // which is why it must be given back with the message.
    GamePlay::APIManager::Enter(0, GamePlay::LevelModeType::Normal);
    LevelCharge::TakeChosenBoosters();
    EXPECT_EQ(InstantCooks(), 1);
    for (int i = 0; i < 60 * 20 && !IsOpen(UIConstants::UIMsgBox); ++i) App::Step(Driver::kFrame);
    EXPECT_TRUE(IsOpen(UIConstants::UIMsgBox));
    EXPECT_EQ(InstantCooks(), 2);
    EXPECT_FALSE(GamePlayManager::boostData.instantCook);
  });
}

TEST(LevelEnd, EachChosenBoosterIsTakenFromItsOwnKind) {
  using Chosen = GamePlay::UsingBoostData;
  // Pairs each stock with the flag that chooses it, as pointers to members, so one loop can set
  // them in turn.
  const std::pair<BoostType, bool Chosen::*> kinds[] = {{BoostType::DoubleCoin, &Chosen::doubleIncome},
                                                        {BoostType::InstantCook, &Chosen::instantCook},
                                                        {BoostType::NoBurnt, &Chosen::noBurnt},
                                                        {BoostType::FreezeCombo, &Chosen::freezeCombo},
                                                        {BoostType::InstantServe, &Chosen::instantServe}};
  EngineTest engine;
  for (auto [type, isChosen] : kinds) CurrencyManager::SetBooster(type, 5);
  for (auto [type, isChosen] : kinds) {
    // Clears the flag of the round before, so that exactly one kind is chosen.
    GamePlayManager::boostData = {};
    GamePlayManager::boostData.*isChosen = true;
    LevelCharge::TakeChosenBoosters();
    // A booster taken from another stock would leave this one at 5.
    EXPECT_EQ(CurrencyManager::GetBoosterQuantity(type), 4) << ToString(type);
  }
  // The choice is static and would otherwise reach the next test.
  GamePlayManager::boostData = {};
}

TEST(LevelEnd, OnlyTheFirstSecondChanceOfALevelStopsNoClocks) {
  InLevel(11, [](GamePlayManager& level) {
    // Enough for the three chances used below.
    CurrencyManager::SetBooster(BoostType::NSC, 9);
    auto stopsClocks = [&] {
      GamePlayManager::previousState = GamePreviousState::MissOrder;
      level.CallNeedSecondChance();
      Driver::Wait(1);
      Driver::Tap("UISecondChance/btnUse");
      Driver::Wait(1);
      return GamePlayManager::isPuddingActive;
    };
    EXPECT_FALSE(stopsClocks());
    EXPECT_TRUE(stopsClocks());
    // Starts the same level again within the scene. The chances are counted anew, so the next one
    // is a first one once more.
    level.RefreshLevel();
    level.SetUpLevel();
    level.StartLevel();
    while (level.countCusCreat == 0) App::Step(Driver::kFrame);
    EXPECT_FALSE(stopsClocks());
  });
}

TEST(LevelEnd, TheGoalShowsWhichBoosterWouldHelp) {
  struct {
    int level;
    const char* arrow;
  } cases[] = {{16, "recommendDoubleCoin"}, {15, "recommendInstantCook"}};  // coins; dishes
  for (const auto& one : cases)
    InLevel(one.level, [&](GamePlayManager& level) {
      level.HandleGameLose();
      Driver::Wait(1);
      Driver::Tap("UIGameLose/btnPlay");
      Driver::Wait(1);
      EXPECT_TRUE(Driver::IsShown(one.arrow)) << one.level;
    });
}

TEST(LevelEnd, RewardsFollowTheGoalAndALossPaysAShare) {
  InLevel(11, [](GamePlayManager&) {
    // The rates of restaurant 2, in which InLevel plays.
    GamePlayGeneralData rates = TableManager::Instance().tableGameplayData->GetData(2);
    GamePlay::LevelDataCount count;
    count.gold = 155;
    count.gold_combo = 20;
    count.gold_tip = 5;
    count.dish = 4;
    count.smile = 3;
    LevelData coins, dishes, smiles, none;
    coins.gold = 100;
    dishes.dish = 5;
    // Coins are set here as well, but the dishes must decide about the reward.
    dishes.gold = 100;
    smiles.smile = 3;
    // Combo and tip are kept apart: 155 - 20 - 5 leaves 130.
    EXPECT_EQ(LevelResult::CountReward(coins, count).earned, 130);
    EXPECT_EQ(LevelResult::CountReward(coins, count).total, 155);
    // Counts the dishes that were served and not the 5 of the goal, and adds the 25 coins of combo
    // and tip.
    EXPECT_EQ(LevelResult::CountReward(dishes, count).total, 4 * rates.coin_add_dish + 25);
    EXPECT_EQ(LevelResult::CountReward(smiles, count).total, 3 * rates.coin_add_smile + 25);
    EXPECT_EQ(LevelResult::CountReward(none, count).total, 0);
    TableManager::Instance().tableGlobal->percentCoinAddGameLose = 10;
    // A tenth of 155 is 15.5 and rounds up to 16, while 15.4 from 154 coins rounds down to 15.
    EXPECT_EQ(LevelResult::CountConsolation(coins, count), 16);
    count.gold = 154;
    EXPECT_EQ(LevelResult::CountConsolation(coins, count), 15);
  });
}
