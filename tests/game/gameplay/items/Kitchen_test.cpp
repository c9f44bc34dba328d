/*
 * Plays the kitchen by tapping its items and checks what reaches the customers, the trash and the
 * level's counters. InKitchen starts a real level and strips it of its own customers and
 * prohibitions, Enter lets in a customer with a chosen order, and StateOf tells what an item
 * holds. Time passes just as the driver steps frames, so the waits in the tests are measured
 * against the cooking and burning times. Counters and boosters are static members of the level
 * manager, shared by whatever happens in a run.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/sound/Sound.h"
#include "game/core/EventManager.h"
#include "game/core/events/LevelEvents.h"
#include "game/data/BoostType.h"
#include "game/data/CurrencyManager.h"
#include "game/gameplay/GamePlayConfig.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/gameplay/customers/CustomerManager.h"
#include "game/gameplay/items/Drinks.h"
#include "game/gameplay/items/InteractToServe.h"
#include "game/gameplay/items/ItemState.h"
#include "game/level_screens/hud/BoostGameplayController.h"
#include "game/level_screens/lessons/TutorialController.h"
#include "tests/Play.h"
#include "tools/robot/hands/LevelRun.h"

using GamePlay::GamePlayManager;

namespace {

GamePlayManager& Level() { return *GamePlayManager::Instance(); }

// A level to which only the customers come whom the test lets in. Nothing in it is forbidden, and none of
// them leaves.
void InKitchen(int restaurant, int level, const std::function<void()>& test) {
  Play play;
  play.Run([&] {
    LevelRun::Start(restaurant, level);
    // Comes after the start, since the level and its managers must exist before they can be
    // changed.
    GamePlay::TutorialController::pauseCreatCus = true;
    // With as many customers created as the level has, none is still due, and 1000 is more than a
    // test can serve.
    Level().countCusCreat = Level().currentLevelData.num_cus = 1000;
    Level().currentLevelData.no_fired = Level().currentLevelData.no_trash =
        Level().currentLevelData.no_cus_leave = 0;
    CustomerManager::Instance()->HideAllCus();
    GamePlayDataManager::hardLevelCurrent.time_patience = 1000;
    // The waits in the burning tests are built around these 8 seconds, so changing the value means
    // changing them too.
    GamePlayDataManager::hardLevelCurrent.time_burn = 8;
    test();
  });
}

CustomerController& Enter(const FoodOrder& order) {
  auto& manager = *CustomerManager::Instance();
  auto isFree = [](const Ref<CustomerController>& customer) { return !customer->node().activeSelf(); };
  // Found before the customer is created, on the understanding that the manager also takes the
  // first inactive one. At least one in the list must be inactive.
  CustomerController& customer = **std::ranges::find_if(manager.listCustomer, isFree);
  manager.CreateCusTut(*manager.listStartPos.front(), -1, order);
  // The customer first has to walk in and show the bubble. The limit of 600 frames turns one who
  // never gets there into a failed check instead of an endless loop.
  for (int i = 0; i < 600 && !customer.bubble->CanServe(); ++i) App::Step(Driver::kFrame);
  EXPECT_TRUE(customer.bubble->CanServe());
  return customer;
}

// An item whose node cannot be found counts as "away", which is also what an emptied pan gives.
std::string StateOf(const char* item) {
  Node* node = Driver::Find(item);
  return node ? ItemState::Of(*node) : "away";
}

void TapTwice(const char* item) {
  Driver::Tap(item);
  Driver::Tap(item);
}

}  // namespace

TEST(Kitchen, DishGoesFromTrayToCustomer) {
  struct Dish {
    int restaurant, level;
    const char* food;
    std::vector<const char*> before;  // taps, then it cooks
    std::vector<const char*> after;
  };
  const Dish dishes[] = {
      {1,
       14,
       "burger_full",
       {"tray_bun", "tray_patty"},
       {"patty0", "tray_lettuce", "tray_cheese", "burger0"}},
      {1, 23, "breakfast_bacon", {"tray_toast", "tray_egg"}, {"egg0", "tray_bacon", "breakfast0"}},
      {1, 23, "fries", {"tray_fries"}, {"fries0"}},
      {1, 23, "cola", {}, {"soda"}},
      {1, 30, "donut", {}, {"donut0"}},
      {2,
       24,
       "ramen_full",
       {"tray_noodle"},
       {"pot0", "tray_scallion", "tray_egg_half", "tray_shrimp", "bowl0"}},
      {2, 24, "sushi_roe", {"tray_rice"}, {"tray_roe", "sushi0"}},
      {2, 24, "gyoza", {"tray_gyoza"}, {"gyoza0"}},
      {2, 24, "tea", {}, {"cup1"}},
      {2, 30, "mochi", {}, {"mochi0"}},
  };
  for (const Dish& dish : dishes) {
    SCOPED_TRACE(dish.food);
    InKitchen(dish.restaurant, dish.level, [&] {
      // The dish is ordered twice, so that after one is served the other is left in the order.
      // This shows that the taps delivered exactly one.
      CustomerController& customer = Enter({dish.food, dish.food});
      for (const char* item : dish.before) Driver::Tap(item);
      // Long enough for the food to cook, but short of the 8 further seconds after which cooked
      // food burns.
      Driver::Wait(8.5);
      for (const char* item : dish.after) Driver::Tap(item);
      EXPECT_EQ(customer.dataBaseFood, FoodOrder{dish.food});
      EXPECT_EQ(GamePlayManager::dataCount.dish, 1);
    });
  }
}

TEST(Kitchen, BurntDishIsSavedBySecondChanceOrThrownAway) {
  // Once its burnt content is thrown away, the pan is empty, whereas the pot is left with water.
  // That is why the expected end differs.
  for (auto [restaurant, tray, item, cleared] :
       {std::tuple{1, "tray_patty", "patty0", "away"}, std::tuple{2, "tray_noodle", "pot0", "water"}}) {
    SCOPED_TRACE(item);
    InKitchen(restaurant, 1, [&] {
      Driver::Wait(2);
      Driver::Tap(tray);
      Driver::Wait(7);
      EXPECT_EQ(StateOf(item), "cooked");
      Driver::Wait(8);
      EXPECT_EQ(StateOf(item), "burnt");
      EXPECT_EQ(GamePlayManager::dataCount.no_burn, 1);
      // The state is checked without a frame in between, so the event has to act at once. The burn
      // time starts afresh: still cooked after 7.5 seconds, burnt after 8.5.
      EventManager::Fire(GamePlay::BuyNSCBurntCase{});
      EXPECT_EQ(StateOf(item), "cooked");
      Driver::Wait(7.5);  // it has its whole time again
      EXPECT_EQ(StateOf(item), "cooked");
      Driver::Wait(1);
      EXPECT_EQ(StateOf(item), "burnt");
      TapTwice(item);
      EXPECT_EQ(StateOf(item), cleared);
    });
  }
}

TEST(Kitchen, TwoCalmTapsThrowAwayInALessonOnly) {
  struct Taps {
    bool isLesson;
    double pause;
    const char* end;
  };
  // Outside a lesson the second tap must follow quickly: 0.2 seconds is soon enough, 0.3 is too
  // late. In a lesson even 3 seconds will do.
  for (auto [isLesson, pause, end] : {Taps{false, 0.2, "away"}, {false, 0.3, "burnt"}, {true, 3, "away"}}) {
    SCOPED_TRACE(pause);
    InKitchen(1, 1, [=] {
      Driver::Wait(2);
      Driver::Tap("tray_patty");
      Driver::Wait(15);
      ASSERT_EQ(StateOf("patty0"), "burnt");
      // Calls the touch area directly, because a lesson reports its taps through a handler of its
      // own.
      auto tap = [&, area = Driver::Find("patty0")->GetComponent<InteractToTrash>()->touchArea.Get()] {
        isLesson ? area->OnMouseDownTut() : area->OnPointerDown({});
      };
      tap();
      Driver::Wait(pause);
      // A single tap must leave the burnt food where it is, in a lesson as well.
      EXPECT_EQ(StateOf("patty0"), "burnt");
      tap();
      EXPECT_EQ(StateOf("patty0"), end);
    });
  }
}

TEST(Kitchen, WhatNobodyWantsStaysAndGivesWay) {
  InKitchen(1, 1, [] {
    Driver::Tap("tray_bun");
    Driver::Tap("tray_patty");
    Driver::Wait(6);
    Driver::Tap("patty0");
    Driver::Wait(1);
    Node& burger = *Driver::Find("burger0");
    ASSERT_EQ(ItemState::Of(burger), "burger");
    Driver::Tap("burger0");
    Driver::Wait(0.1);
    // The refused burger answers the tap by changing its scale for a moment. It must return to
    // exactly its former size, or repeated taps would distort it.
    EXPECT_NE(burger.Scale(), Vec3(1, 1, 1));
    Driver::Wait(1);
    EXPECT_EQ(burger.Scale(), Vec3(1, 1, 1));
    EXPECT_EQ(ItemState::Of(burger), "burger");
  });
}

TEST(Kitchen, TrashCountsOnceAndNeverBurnsLater) {
  for (bool isForbidden : {false, true}) {
    SCOPED_TRACE(isForbidden);
    InKitchen(1, 1, [&] {
      Enter({"burger"});  // once all are served nothing is forbidden
      Driver::Tap("tray_patty");
      Driver::Wait(1);
      TapTwice("patty0");  // raw meat stays in the pan
      EXPECT_EQ(StateOf("patty0"), "raw");
      EXPECT_EQ(GamePlayManager::dataCount.no_trash, 0);
      Driver::Wait(6);
      // Set after the taps on the raw meat, so that the prohibition applies to the cooked patty
      // alone.
      Level().currentLevelData.no_trash = isForbidden;
      TapTwice("patty0");
      EXPECT_EQ(StateOf("patty0"), "away");
      const Node* thrown = Driver::Find("thrown/patty");
      ASSERT_TRUE(thrown) << "it flies into the bin";
      EXPECT_TRUE(thrown->GetComponent<Image>()->GetSprite()) << "and is seen";
      // Two taps make one throw, so both the sound and the counter must stay at one.
      EXPECT_EQ(std::ranges::count(Sound::Playing(), "trash"), 1);
      EXPECT_EQ(GamePlayManager::dataCount.no_trash, 1);
      EXPECT_EQ(GamePlayManager::previousState,
                isForbidden ? GamePlay::GamePreviousState::Trash : GamePlay::GamePreviousState::None);
      // Where trash is forbidden the level ends or stops at once; otherwise it simply goes on.
      EXPECT_EQ(GamePlayManager::hasGameResult || Level().isPaused, isForbidden);
      // The patty was thrown away while cooked, about 7 seconds after it went in. If its timer
      // still ran, it would burn within these ten seconds and be counted.
      Driver::Wait(10);
      EXPECT_FALSE(Driver::IsShown("thrown"));
      EXPECT_EQ(GamePlayManager::dataCount.no_burn, 0);
    });
  }
}

TEST(Kitchen, BoosterBoughtDuringPauseTakesHoldOfWhatCooks) {
  InKitchen(1, 1, [] {
    Driver::Tap("tray_patty");
    Driver::Wait(1);
    Level().PauseGame(false);
    // Longer than the meat needs to cook, so finding it raw shows that the pause stops cooking.
    Driver::Wait(10);
    EXPECT_EQ(StateOf("patty0"), "raw");
    GamePlayManager::boostData.instantCook = true;
    // Resuming has to apply the booster to food already in the pan, since the state is read before
    // another frame runs.
    Level().UnPause();
    EXPECT_EQ(StateOf("patty0"), "cooked");

    Driver::Wait(7);  // one more second and it burns
    Level().PauseGame(false);
    GamePlayManager::boostData.noBurnt = true;
    Level().UnPause();
    Driver::Wait(20);
    EXPECT_EQ(StateOf("patty0"), "cooked");
    EXPECT_EQ(GamePlayManager::dataCount.no_burn, 0);
  });
}

TEST(Kitchen, ATeaStationMayHaveItsOwnDelayAndDrawingOrders) {
  for (bool isOwn : {false, true}) {
    SCOPED_TRACE(isOwn);
    InKitchen(2, 24, [=] {
      auto& station = Present(World::FindComponent<DrinkAutoServeController>());
      // Switched off while its settings change and then on again, so that the station starts with
      // the new ones.
      station.SetEnabled(false);
      station.timeDelayServeBubble = 3;
      station.isGetTime = isOwn;
      station.SetEnabled(true);
      auto& pouring = Present(World::FindComponent<DrinkPourAnim>());
      pouring.drinkLayers = ParseValue<std::vector<DrinkPourLayerData>>("1=5>6 0=18>22");
      pouring.usingListDrinkLayer = isOwn;
      Driver::Wait(10);
      GamePlayManager::boostData.instantServe = true;
      Enter({"tea", "tea"});
      int frames = 0;
      // Counts the frames until the first cup is served. The tolerance of 0.5 seconds still keeps
      // the two delays apart: 2.5 to 3.5 against 0.1 to 1.1.
      for (; GamePlayManager::dataCount.dish == 0 && frames < 600; ++frames) App::Step(Driver::kFrame);
      EXPECT_NEAR(frames * Driver::kFrame, isOwn ? 3 : 0.6, 0.5);
      // A reference, so that the second check half a second later sees the current order. With its
      // own layers the drawing goes from 18 to 22, and without them it stays at 20.
      const int& order = pouring.skeleton->skeAnimation->order;
      EXPECT_EQ(order, isOwn ? 18 : 20);
      Driver::Wait(0.5);
      EXPECT_EQ(order, isOwn ? 22 : 20);
    });
  }
}

TEST(Kitchen, DishGoesToWhoeverHasLeastPatience) {
  InKitchen(1, 4, [] {
    CustomerController &first = Enter({"cola", "burger"}), &second = Enter({"cola", "burger"});
    // The second customer came later but now has less patience, so the one cola must go there.
    // Both want the same food, which leaves patience to decide.
    second.bubble->SetBubbleStatus(0.5f);
    Driver::Wait(6);
    Driver::Tap("soda");
    EXPECT_EQ(first.dataBaseFood.size(), 2u);
    EXPECT_EQ(second.dataBaseFood.size(), 1u);
  });
}

TEST(Kitchen, GroceriesServeEverybodyForOneBooster) {
  InKitchen(1, 22, [] {
    // Goals far out of reach keep the level from being won while everybody is served.
    Level().currentLevelData.gold = 1000;
    Level().currentLevelData.food_1_type = {"burger"};
    Level().currentLevelData.food_1_num = 1000;
    auto& prices = GamePlayConfig::Instance()->dicPriceFood;
    prices["burger"] = 10;
    prices["fries"] = 20;
    prices["cola"] = 30;
    GamePlayManager::boostData.doubleIncome = true;
    Enter({"burger", "fries"});
    Enter({"burger", "cola"});
    Enter({"fries"});
    Driver::Wait(0.1);
    int owned = CurrencyManager::GetBoosterQuantity(BoostType::Groceries);
    World::FindComponent<BoostGameplayController>()->OnClickBtnGroceries();
    const auto& count = GamePlayManager::dataCount;
    EXPECT_EQ(CurrencyManager::GetBoosterQuantity(BoostType::Groceries), owned - 1);
    // The five dishes cost 10 + 20 + 10 + 30 + 20 = 90, doubled to 180, and the other 78 coins
    // come on top. The booster doubles the counts too: 5 dishes count as 10 and 2 burgers as 4.
    EXPECT_EQ(count.gold, 258);
    EXPECT_EQ(count.dish, 10);
    EXPECT_EQ(count.food_1, 4);
    // Five dishes served in one go pass through the combos of three, four and five, once each.
    EXPECT_EQ(count.combo_x3, 1);
    EXPECT_EQ(count.combo_x4, 1);
    EXPECT_EQ(count.combo_x5, 1);
  });
}
