/*
 * Plays levels through the Driver as a player would, by taps, pointer presses and stepped frames,
 * and checks what the running game then holds. A test gets its level from InLevel or InLevelOf, or
 * builds its own Play and starts it with LevelRun::Start, and its checks run inside the lambda
 * while that level exists. GuestsWith and ComboLasts bring a level into a known state first.
 * Boosts and counts are static members of GamePlayManager, so the steps within a level share them
 * and their order matters.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/canvas/Input.h"
#include "engine/canvas/Stage.h"
#include "engine/device/Device.h"
#include "engine/sound/Sound.h"
#include "game/core/device/AudioConstant.h"
#include "game/data/DataUpgrade.h"
#include "game/data/HeartManager.h"
#include "game/data/tables/TableLevels.h"
#include "game/gameplay/customers/CustomerManager.h"
#include "game/gameplay/items/ItemLooks.h"
#include "game/gameplay/items/ItemState.h"
#include "game/gameplay/items/Kitchen.h"
#include "game/level_screens/hud/UiTopbarGameplay.h"
#include "game/level_screens/hud/UnlockAnimController.h"
#include "game/monetisation/store/Purchase.h"
#include "game/progression/upgrades/UpgradeManager.h"
#include "game/server/requests/ServerGift.h"
#include "game/ui/popups/UIConstants.h"
#include "tests/game/level_screens/InLevel.h"
#include "tools/robot/hands/LevelRun.h"

using GamePlay::GamePlayManager;

static bool IsPauseOpen() { return PopupManager::Instance().IsActivePopup(UIConstants::UIGamePause); }

// Waits for so many guests, and gives each the same order.
static std::vector<CustomerController*> GuestsWith(size_t count, const FoodOrder& order) {
  // The wait gives up after 3600 frames and then hands back whoever has come, so the list can be
  // shorter than count. It can also be longer, and the extra guests get the order too.
  for (int i = 0; i < 60 * 60 && CustomerManager::Instance()->GetListCusOrder().size() < count; ++i)
    App::Step(Driver::kFrame);
  auto guests = CustomerManager::Instance()->GetListCusOrder();
  for (CustomerController* guest : guests) {
    // The order is kept twice, as the data that serving is checked against and as the picture in
    // the bubble, so both are set together.
    guest->dataBaseFood = order;
    guest->bubble->ShowOrder(order);
  }
  return guests;
}

TEST(LevelPlay, WaitsForAPlayerWhoHasLeftTheWindow) {
  InLevel(8, [](GamePlayManager& level) {
    // Losing the window pauses at once, but getting it back must not resume. Only the tap on
    // btnContinue does that.
    App::onFocus(false);
    EXPECT_TRUE(level.IsPause() && IsPauseOpen());
    App::onFocus(true);
    Driver::Wait(1);
    EXPECT_TRUE(level.IsPause()) << "the player says when to go on";
    Driver::Tap("UIGamePause/btnContinue");
    Driver::Wait(1);
    EXPECT_FALSE(level.IsPause() || IsPauseOpen());

    // The second half loses the window while UIGoal is still up. No pause popup may open over the
    // goal, yet eight seconds later the level has to stand paused, because the focus never came
    // back.
    level.RefreshLevel();
    GamePlay::APIManager::LoadToGameplay(8);
    Driver::Until("UIGoal", 20);
    App::onFocus(false);
    EXPECT_FALSE(IsPauseOpen());
    Driver::Wait(8);
    EXPECT_TRUE(level.IsPause() && IsPauseOpen()) << "it does not begin without the player";
  });
}

TEST(LevelPlay, APauseIsHeardWhenItBegins) {
  InLevel(8, [](GamePlayManager&) {
    auto hasMusic = [] {
      return std::ranges::count(Sound::Playing(), std::string(AudioConstant::Bg_Gameplay)) > 0;
    };
    Driver::Tap("btnPause");
    // One frame is enough for the opening sound to be listed and the music to be gone, so a pause
    // that is heard late fails here.
    App::Step(Driver::kFrame);
    EXPECT_EQ(std::ranges::count(Sound::Playing(), std::string(AudioConstant::Open_Popup)), 1);
    EXPECT_FALSE(hasMusic());
    Driver::Wait(1);
    Driver::Tap("UIGamePause/btnContinue");
    EXPECT_EQ(std::ranges::count(Sound::Playing(), std::string(AudioConstant::Open_Popup)), 0);
  });
}

TEST(LevelPlay, ABurgerIsServedOnceHoweverQuicklyItIsPutTogether) {
  InLevelOf(1, 20, [](GamePlayManager&) {
    auto guests = GuestsWith(2, {"burger_full"});
    // The first guest wants the finished burger and the last one the plain burger that already
    // lies on the plate. With instantServe on, the half-made burger could go to the wrong guest
    // between the two taps, which follow each other after 0.13 seconds.
    Ref<CustomerController> full = guests.front(), plain = guests.back();
    plain->dataBaseFood = {"burger"};
    plain->bubble->ShowOrder({"burger"});
    GamePlayManager::boostData.instantServe = true;
    Node& plate = *GamePlayManager::Instance()->objGamePlay->Find("burger0");
    plate.SetActive(true);
    ItemState::Set(plate, "burger");
    for (const char* part : {"tray_cheese", "tray_lettuce"}) {
      Driver::Wait(0.13);
      Driver::Tap(part);
    }
    Driver::Wait(3);
    // By now the served guest may have left. The Ref then tests false, and the check passes
    // without touching the guest.
    EXPECT_TRUE(!full || full->IsNotHaveFood());
    EXPECT_EQ(plain->dataBaseFood, FoodOrder{"burger"});
  });
}

TEST(LevelPlay, AGuestWhoWasCalmedByADishTipsAccordingly) {
  InLevelOf(1, 8, [](GamePlayManager&) {
    CustomerController* guest = GuestsWith(1, {"burger", "burger"}).front();
    // Patience is put just above the mark and then runs down in play from 0.32 to 0.28, so that
    // the bubble turns Angry by itself. The assertion makes sure of that before a dish is served.
    guest->bubble->SetBubbleStatus(0.32f);
    while (guest->bubble->Patience() > 0.28f) App::Step(Driver::kFrame);
    ASSERT_EQ(guest->bubble->status, BubbleStatus::Angry);
    int tips = GamePlayManager::dataCount.gold_tip;
    guest->SetStatusServeDone("burger");
    Driver::Wait(0.3);
    guest->SetStatusServeDone("burger");
    // The tip is measured across both servings. The first burger calms the guest and the second
    // completes the order, and together they must add exactly one tip_sad.
    EXPECT_EQ(GamePlayManager::dataCount.gold_tip - tips,
              UiTopbarGameplay::Instance()->GetGeneralData().tip_sad);
  });
}

TEST(LevelPlay, APuddingStopsPatienceAlsoAfterAPause) {
  InLevel(11, [](GamePlayManager& level) {
    CurrencyManager::SetBooster(BoostType::Pudding, 1);
    CustomerController* guest = GuestsWith(1, {"ramen"}).front();
    Driver::Wait(2);
    EXPECT_LT(guest->bubble->Patience(), 1);
    Driver::Tap("btnPudding");
    Driver::Wait(2);
    // Exactly 1 means that the pudding has filled patience up again, not merely stopped it where
    // it was.
    EXPECT_EQ(guest->bubble->Patience(), 1);
    level.PauseGame(false);
    Driver::Wait(1);
    level.UnPause();
    Driver::Wait(2);
    EXPECT_EQ(guest->bubble->Patience(), 1);
    // Without the pause, 4 seconds have been played since the tap and patience is still full.
    // After 12 it must have dropped, so a pause may neither end the effect nor make it endless.
    Driver::Wait(8);
    EXPECT_LT(guest->bubble->Patience(), 1);
  });
}

// Seconds until the next dish begins a new combo, with a pause after the first.
static double ComboLasts(bool fromTheStart) {
  auto& bar = *UiTopbarGameplay::Instance();
  auto& level = *GamePlayManager::Instance();
  // Both ways have the booster on when the pause ends. They differ only in whether it was already
  // on when the combo began.
  GamePlayManager::boostData.freezeCombo = fromTheStart;
  bar.ResetCombo();
  // This stands for the first dish and has to raise currentCombo above zero, or the loop below
  // would count no frames and the result would be 0.
  bar.CheckCombo({});
  level.PauseGame(false);
  GamePlayManager::boostData.freezeCombo = true;
  level.UnPause();
  int frames = 0;
  while (bar.currentCombo > 0 && frames < 60 * 20) App::Step(Driver::kFrame), ++frames;
  return frames * Driver::kFrame;
}

TEST(LevelPlay, APauseDoesNotStretchALongComboFurther) {
  InLevel(8, [](GamePlayManager&) {
    EXPECT_NEAR(ComboLasts(false), 4, 0.1) << "bought during the pause, the booster works at once";
    // If UnPause lengthened a combo that was long already, this would come out above 4.
    EXPECT_NEAR(ComboLasts(true), 4, 0.1);
  });
}

TEST(LevelPlay, TheListOfWantedDishesStaysWhileItIsHeld) {
  // The number goes to InLevel as the level to play. Nothing here uses it as a count.
  constexpr int kDishes = 19;
  InLevel(kDishes, [](GamePlayManager& level) {
    level.currentLevelData.food_1_type.push_back("tea");  // a single one has no list
    // The bar is set up again because the dish was added after the level had begun.
    UiTopbarGameplay::Instance()->InitData();
    Driver::Tap("btnFood1");
    Node& list = *Driver::Find("panelFood1");
    Driver::Wait(1);
    Input::PointerDown(Stage::ToScreen(list) * list.LocalRect().Center());
    // Holding for 5 seconds is longer than the list stays by itself: after the release it is still
    // there at 2.5 seconds and gone at 3.5.
    Driver::Wait(5);
    EXPECT_TRUE(list.IsActive());
    Input::PointerUp(Input::PointerPosition());
    Driver::Wait(2.5);
    EXPECT_TRUE(list.IsActive());
    Driver::Wait(1);
    EXPECT_FALSE(list.IsActive());

    Driver::Tap("btnFood1");
    Input::PointerDown(Stage::ToScreen(list) * list.LocalRect().Center());
    // The level ends while the pointer is still down, so neither the hold nor the late release may
    // keep the list open.
    GamePlayManager::Instance()->RefreshLevel();
    Input::PointerUp(Input::PointerPosition());
    EXPECT_FALSE(list.activeSelf()) << "the next play begins with it closed";
  });
}

TEST(LevelPlay, WhatIsNewInTheKitchenShinesOnce) {
  auto shining = [] {
    std::set<std::string> found;
    // Several items can carry the same configName, and the set counts them once.
    for (auto* item : GamePlayManager::Instance()->objGamePlay->GetInChildren<UnlockAnimItem>())
      if (item->node().IsActive()) found.insert(item->configName);
    return found;
  };
  auto restart = [] {
    auto& level = *GamePlayManager::Instance();
    level.RefreshLevel();
    level.SetUpLevel();
    level.StartLevel();
    while (level.countCusCreat == 0) App::Step(Driver::kFrame);
  };
  for (int restaurant : {1, 2, 3}) {
    Play play;
    play.Run([=] {
      LevelRun::Start(restaurant, 40);
      for (const UpgradeData& row : UpgradeManager::GetUpgradeDatas(restaurant)->data)
        EXPECT_TRUE(shining().count(row.configName)) << restaurant << " " << row.configName;
      restart();
      EXPECT_EQ(shining(), std::set<std::string>());
      const UpgradeData& best = UpgradeManager::GetUpgradeDatas(restaurant)->data.back();
      // Setting the value under this name to 1 marks one upgrade as new again, so the next start
      // must show it and nothing else.
      DataManager::Get().GetDataMap(restaurant).SetInt(best.configName, 1);
      restart();
      EXPECT_EQ(shining(), std::set<std::string>{best.configName});
    });
  }
}

// The kitchen stays from one level to the next, and looks like one that is made anew.
TEST(LevelPlay, ABoughtUpgradeIsSeenOnAllDishes) {
  auto pictures = [] {
    GamePlayManager& level = *GamePlayManager::Instance();
    level.SetUpLevel();
    std::vector<std::string> names;
    for (auto* item : level.objGamePlay->GetInChildren<LoadFoodImage>()) {
      // The item and its parents are switched on, up to but not including objGamePlay, so that
      // dishes hidden at the start are looked at as well.
      for (Node* node = &item->node(); node != level.objGamePlay.Get(); node = node->parent())
        node->SetActive(true);
      item->node().Visit([&](const Node& part) {
        auto* picture = part.GetComponent<Image>();
        if (picture && picture->GetSprite()) names.push_back(picture->GetSprite()->name);
      });
    }
    level.RefreshLevel();
    return names;
  };
  for (int restaurant : {1, 2}) {
    SCOPED_TRACE(restaurant);
    Play play;
    play.Run([=] {
      LevelRun::Start(restaurant, 5);
      // The running level is ended first, because pictures() sets one up and ends it again itself.
      GamePlayManager::Instance()->RefreshLevel();
      std::vector<std::string> before = pictures();
      for (const UpgradeData& row : UpgradeManager::GetUpgradeDatas(restaurant)->data)
        DataManager::Get()
            .GetDataUpgrade(restaurant)
            .SaveModel({.id = row.id, .level = row.level, .claim_dv = 1});
      std::vector<std::string> after = pictures();
      // Without this, a kitchen that ignored upgrades altogether would pass the comparison below.
      EXPECT_NE(after, before);
      // Now the kitchen is thrown away and loaded anew. The names must match in number and order
      // those found in the kitchen that stayed.
      GamePlayManager::Instance()->CleanEveryThing();
      GamePlay::ResourceManager::Instance().LoadGamePlayResource();
      GamePlayDataManager::Instance().ParseLevelData();
      EXPECT_EQ(after, pictures());
    });
  }
}

TEST(LevelPlay, LeavingTellsOfALifeOnlyWhoeverLosesOne) {
  InLevel(3, [](GamePlayManager&) {
    auto asksForLife = [] {
      Driver::Tap("btnPause");
      Driver::Wait(1);
      Driver::Tap("UIGamePause/btnQuit");
      Driver::Wait(1);
      bool asks = Driver::IsShown("UILoseHeart/heartNormal");
      // The heart and the word in the message have to agree, whichever way it goes.
      EXPECT_EQ(Driver::TextOf("UILoseHeart/txtMsg").find("life") != std::string::npos, asks);
      App::onBackButton();  // to the pause, and on
      Driver::Wait(1);
      App::onBackButton();
      Driver::Wait(1);
      return asks;
    };
    EXPECT_TRUE(asksForLife());
    HeartManager::SetUnlimit(3600);
    EXPECT_FALSE(asksForLife());
  });
}

TEST(LevelPlay, LeavingTellsOfABoosterOnceItIsPaidFor) {
  InLevel(11, [](GamePlayManager&) {
    // The first round only chooses the booster in the pause and quits. The second also continues,
    // which is when it is paid for, so only then may the message speak of boosters.
    for (bool isPaid : {false, true}) {
      Driver::Tap("btnPause");
      Driver::Wait(1);
      Driver::Tap("UIGamePause/instantCook/btnUse");
      if (isPaid) {
        Driver::Tap("UIGamePause/btnContinue");
        Driver::Wait(1);
        Driver::Tap("btnPause");
        Driver::Wait(1);
      }
      Driver::Tap("UIGamePause/btnQuit");
      Driver::Wait(1);
      EXPECT_EQ(Driver::TextOf("UILoseHeart/txtMsg").find("boosters") != std::string::npos, isPaid);
      App::onBackButton();  // to the pause, and on
      Driver::Wait(1);
      App::onBackButton();
      Driver::Wait(1);
    }
  });
}

// A mail that was claimed, and what the store has kept waiting.
TEST(LevelPlay, BoostersThatArriveMeanwhileCanBeUsedAtOnce) {
  InLevel(11, [](GamePlayManager&) {
    std::vector<GameRewardItem> puddings{{RewardType::Pudding, 2}};
    auto shown = [] { return Driver::TextOf("btnPudding/txtNumPudding"); };
    CurrencyManager::SetBooster(BoostType::Pudding, 1);
    ASSERT_EQ(shown(), "1");
    Device::Steer("store", "defer");
    Purchase({.productId = "gems_100", .rewards = puddings});
    Driver::Wait(1);
    PopupManager::Instance().CloseAllPopups();  // it says that it will take a while
    ServerGift::Claim({"mail"}, puddings, {});
    // One pudding was there and the mail brings two, which makes 3. The deferred purchase must not
    // count yet; once the store agrees, its two make 5.
    EXPECT_EQ(shown(), "3");
    Device::Steer("store", "agree");
    Driver::Wait(1);
    EXPECT_EQ(shown(), "5");
  });
}
