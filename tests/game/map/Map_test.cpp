/*
 * Plays the map from the outside: where the play button leads, what opens on arrival and in which
 * order, how the next restaurant is reached, how upgrades are paid, and how music and camera
 * behave. Most tests write a save with HaveWon, run the app on the same Play and call ReachMap
 * before they touch anything, as lessons would otherwise be in the way. The save belongs to the
 * Play, so a second Run goes on from where the first one ended.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <regex>

#include "engine/app/Driver.h"
#include "engine/canvas/Screen.h"
#include "engine/data/SettingsStore.h"
#include "engine/object/Scenes.h"
#include "engine/sound/Sound.h"
#include "game/core/SceneName.h"
#include "game/core/device/AudioConstant.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataCommon.h"
#include "game/data/DataManager.h"
#include "game/data/DataMap.h"
#include "game/data/HeartManager.h"
#include "game/data/tables/TableGlobal.h"
#include "game/data/tables/TableManager.h"
#include "game/gameplay/GamePlayDataManager.h"
#include "game/gameplay/GamePlayManager.h"
#include "game/map/MapCameraController.h"
#include "game/map/MapController.h"
#include "game/map/UIMap.h"
#include "game/progression/upgrades/UpgradeConfig.h"
#include "game/progression/upgrades/UpgradePurchase.h"
#include "game/start/GameSceneManager.h"
#include "game/ui/UIUtils.h"
#include "game/ui/rewards/UIGameReward.h"
#include "tests/game/Player.h"
#include "tools/robot/hands/Lessons.h"

using GamePlay::GamePlayManager;

namespace {

// Writes the save before the app runs. The level is the last one won in restaurant 1, so after 2
// the map offers level 3. Coins and gems are overwritten too, with zero if none are given.
void HaveWon(Play& play, int level, int coins = 0, int gems = 0) {
  play.RunEngine([=] {
    DataManager::Get().GetDataMap(1).SetLevel(level);
    DataManager::Get().SetCoin(1, coins);
    DataManager::Get().SetGem(gems);
  });
}

// The map, once it takes taps.
void ReachMap() {
  Driver::Until("UIMap/btnPlay2", 30);
  Lessons::Skip();
  Driver::Wait(2.5);
}

// The order matters: there may be no manager yet while the map is shown, and the level's number is
// compared only once the level runs.
bool IsPlaying(int level) {
  return WaitFor([] { return GamePlayManager::Instance() && GamePlayManager::Instance()->IsInGame(); }) &&
         GamePlayManager::currentLevel == level;
}

}  // namespace

TEST(Map, ThePlayButtonLeadsIntoTheNextLevel) {
  Play play;
  HaveWon(play, 2);
  play.Run([] {
    ReachMap();
    EXPECT_EQ(Driver::TextOf("UIMap/txtLevel"), "3");
    Driver::Tap("UIMap/btnPlay2");
    EXPECT_TRUE(IsPlaying(3));
  });
}

// A phone whose battery was empty begins in 1970, and so does what it notes until its clock is right again.
TEST(Map, StandsWhateverMomentsWereNoted) {
  // The two ends of what four digits can hold for a year, where adding or subtracting a span of
  // time may leave the range.
  for (const char* moment : {"0001/01/01 00:00:00", "9999/12/31 23:59:59"}) {
    Play play;
    HaveWon(play, 30);
    play.Run([] {
      ReachMap();
      // The first run fills the save with moments; this offer's is added by hand, so that it is
      // certain to be among them.
      DataManager::Get().common.SetInt("sh_inter", 1);  // the offer without adverts is running
      DataManager::Get().common.SetString("noads_t", "2026/01/01 00:00:00");
    });
    play.RunEngine([=] {
      static const std::regex kMoment(R"(\d{4}/\d\d/\d\d \d\d:\d\d:\d\d)");
      // Goes over a copy, because the loop writes to the store it reads from. Each text that holds
      // a moment is changed, whatever its key.
      for (auto [key, value] : std::map(SettingsStore::All()))
        if (auto* text = std::get_if<std::string>(&value))
          SettingsStore::SetString(key, std::regex_replace(*text, kMoment, moment));
    });
    // Nothing more is expected than that the map is reached again with such a save.
    play.Run(&ReachMap);
  }
}

TEST(Map, LaterLevelsBeginWithTheirGoal) {
  Play play;
  HaveWon(play, 5);
  play.Run([] {
    ReachMap();
    Driver::Tap("UIMap/btnPlay2");
    // Unlike level 3 above, level 6 does not start with the first tap: its goal comes in between.
    Driver::Until("UILevelGoal/btnPlay", 5);
    Driver::Wait(1);
    Driver::Tap("UILevelGoal/btnPlay");
    EXPECT_TRUE(IsPlaying(6));
  });
}

TEST(Map, WithoutLivesPlaySellsSome) {
  Play play;
  HaveWon(play, 2, 0, 100);
  play.Run([] {
    ReachMap();
    while (HeartManager::GetHeart() > 0) HeartManager::Minus();
    Driver::Tap("UIMap/btnPlay2");
    Driver::Wait(1);
    EXPECT_FALSE(GamePlayManager::Instance() && GamePlayManager::Instance()->IsInGame());
    Driver::Tap("UIBuyHeart/btnBuy");
    EXPECT_TRUE(HeartManager::IsFull());
    // Filling up the lives has cost 30 of the 100 gems.
    EXPECT_EQ(CurrencyManager::GetGem(), 70);
  });
}

TEST(Map, AfterAWinTheNextGoalIsShownIfThereIsOne) {
  Play play;
  HaveWon(play, 5);
  play.Run([] {
    ReachMap();
    GamePlayManager::previousState = GamePlay::GamePreviousState::Win;
    // The levels are swapped for an empty list and back again, to ask the question as if the
    // player had finished the last one. They have to be back before the map is loaded, or no goal
    // could open there.
    std::vector<LevelData>& levels = GamePlayDataManager::Instance().allLevelData;
    std::vector<LevelData> none;
    levels.swap(none);
    EXPECT_FALSE(MapController::CanAutoPopLevelGoal()) << "no level to go on with";
    levels.swap(none);
    GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
    Driver::Until("UILevelGoal/btnPlay", 10);
    // Showing the goal uses up the win, so that the same win does not open it again on a later
    // arrival.
    EXPECT_EQ(GamePlayManager::previousState, GamePlay::GamePreviousState::None);
    Driver::Wait(1);
    while (HeartManager::GetHeart() > 0) HeartManager::Minus();
    Driver::Tap("UILevelGoal/btnPlay");
    Driver::Wait(1);
    EXPECT_TRUE(Driver::IsShown("UIBuyHeart/btnBuy")) << "it costs a life as ever";
  });
}

TEST(Map, ThePopupQueuedLastComesFirstAndEachFeatureOnce) {
  Play play;
  HaveWon(play, 2);
  play.Run([] {
    ReachMap();
    MapController& map = *MapController::Instance();
    // Removes what the arrival itself has queued, which would otherwise mix with the entries
    // below.
    map.ClearAllAutoPopup();
    std::string shown;
    int before = map.indexPopup;
    map.AddAutoPopup([&] { shown += "a"; }, AutoPopup::LevelGoal);
    map.AddAutoPopup([&] { shown += "b"; }, AutoPopup::NoAds);
    map.AddAutoPopup([&] { shown += "x"; }, AutoPopup::LevelGoal);
    map.AddAutoPopup({}, AutoPopup::Rate);
    // Four are offered and two are taken: the second LevelGoal is a duplicate, and the one for
    // Rate has no function to call.
    EXPECT_EQ(map.indexPopup, before + 2);
    map.SortPopupData();
    // One call more than there are entries, as an empty queue has to be harmless. NoAds was queued
    // last and comes first, hence "ba".
    for (int i = 0; i < 3; ++i) map.CheckInvokeAutoPopup();
    EXPECT_EQ(shown, "ba");
  });
}

TEST(Map, WhatFailsOnArrivalKeepsNothingElseFromComing) {
  Play play;
  HaveWon(play, 2);
  play.Run([] {
    ReachMap();
    MapController& map = *MapController::Instance();
    map.ClearAllAutoPopup();
    bool isShown = false;
    map.AddAutoPopup([&] { isShown = true; }, AutoPopup::LevelGoal);
    map.AddAutoPopup([] { throw std::runtime_error("a damaged offer"); }, AutoPopup::NoAds);
    map.SortPopupData();
    // A single call: the entry queued last comes first and throws, and the same call has to go on
    // to the other one.
    map.CheckInvokeAutoPopup();
    EXPECT_TRUE(isShown);
  });
}

TEST(Map, AfterTravellingNothingOpensOverWhatAQuickPlayerHasOpened) {
  Play play;
  HaveWon(play, 5);
  play.Run([] {
    ReachMap();
    DataManager::Get().SetUnLock(2, 1);
    MapController::Instance()->OnChooseRestaurant(2, 1);
    Driver::Wait(0.3);
    // The goal is opened before the restaurant's welcome has come. The welcome has to hold back
    // for as long as the goal is open, and must not be lost: it follows once the goal is closed.
    Driver::Tap("UIMap/btnPlay2");
    Driver::Until("UILevelGoal/btnPlay", 5);
    Driver::Wait(1.5);
    EXPECT_FALSE(UIUtils::gameReward);
    Driver::Tap("UILevelGoal/btnClose");
    EXPECT_TRUE(WaitFor([] { return UIUtils::gameReward.Get() != nullptr; }, 3))
        << "the restaurant's welcome";
  });
}

TEST(Map, WhereDecoratingIsShutAFinishedRestaurantOpensTheNextOne) {
  Play play;
  HaveWon(play, 40);
  play.Run([] {
    ASSERT_TRUE(WaitFor([] { return Scenes::Active() == "Map"; }));
    // Puts decorating beyond the 40 levels won here. The table is changed as soon as the map scene
    // is active, ahead of the popup that depends on it.
    TableManager::Instance().tableGlobal->unlockDecorate.level = 999999;
    Driver::Until("UICompletedHotel/btnLetGo", 30);
    Lessons::Follow();  // to the list
    Driver::Until("UINavi/btnClose", 5);
    Driver::Until("UIFocusHelper/area1", 5);
    Lessons::Follow();  // into the second restaurant
    Driver::Wait(3);
    EXPECT_EQ(GamePlayManager::currentRes, 2);
    EXPECT_EQ(UIMap::Instance()->nextLevelId, 1);
  });
  // A new start from the same save, to see that the restaurant was stored and not merely chosen
  // for the first run.
  play.Run([] {
    ReachMap();
    EXPECT_EQ(GamePlayManager::currentRes, 2) << "the game opens where the player has come to";
  });
}

TEST(UpgradeScreen, MissingCoinsArePaidInGemsOrNothingHappens) {
  struct Case {
    int coins, gems, rate;
    bool isBought;
    int coinsLeft, gemsLeft;
  };
  // The upgrade costs 300 coins and 2 gems. With 120 coins 180 are missing, which at 100 coins a
  // gem makes 2 gems more, 4 in all: 50 become 46, while 3 are not enough and nothing is taken. A
  // rate of 0 allows no exchange, so 299 coins buy nothing in spite of 50 gems.
  for (const Case& one : {Case{120, 50, 100, true, 0, 46}, Case{120, 3, 100, false, 120, 3},
                          Case{300, 2, 0, true, 0, 0}, Case{299, 50, 0, false, 299, 50}}) {
    SCOPED_TRACE(one.coins);
    Play play;
    HaveWon(play, 2);
    play.Run([&] {
      ReachMap();
      CurrencyManager::SetCoin(1, one.coins);
      CurrencyManager::SetGem(one.gems);
      UpgradeData level;
      level.id = 99;
      level.level = 2;
      level.costCoin = 300;
      level.costGem = 2;
      EXPECT_EQ(UpgradePurchase(1, 1, one.rate).Buy(level), one.isBought);
      // In the first case the 46 gems left would pay for it once more, 3 for the coins and 2 for
      // the price. The refusal therefore has to come from the upgrade being owned already.
      EXPECT_FALSE(UpgradePurchase(1, 1, one.rate).Buy(level)) << "a second tap";
      EXPECT_EQ(CurrencyManager::GetCoin(1), one.coinsLeft);
      EXPECT_EQ(CurrencyManager::GetGem(), one.gemsLeft);
    });
  }
}

TEST(Map, HasItsMusicAfterEachLoading) {
  OnMap([] {
    GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
    Driver::Wait(5);
    // Exactly one: neither silence after loading nor a second copy on top of the first.
    EXPECT_EQ(std::ranges::count(Sound::Playing(), AudioConstant::Bg_Map), 1);
  });
}

TEST(Map, FollowsAFingerAndComesNearerWithTwo) {
  OnMap([] {
    Camera& camera = *MapCameraController::Instance()->mapCamera;
    auto middle = [&] { return camera.node().WorldPosition(); };
    float size = camera.orthographicSize;
    Vec2 before = middle();
    Driver::Drag({100, 0}, {0, 0});
    // The view is 2 * size world units high, spread over 1080 units of the drag, so the picture
    // stays under the finger.
    EXPECT_NEAR(middle().x - before.x, 100 * 2 * size / 1080, 0.01);
    Driver::Drag({100, 0}, {-5000, 0});
    // However far the finger goes, the right edge of the view, its middle plus half its width,
    // stops at 14.
    EXPECT_LT(middle().x + size * Screen::Aspect(), 14.01) << "beyond the picture's edge";
    Input::Pinch(1.1f, {640, 300});
    // A smaller size shows less of the map, so spreading two fingers by 1.1 divides it by 1.1.
    EXPECT_NEAR(camera.orthographicSize, size / 1.1f, 0.01);
    // After dragging and pinching, a tap still has to count as a tap. No level has been won here,
    // so it leads into the first.
    Driver::Tap("UIMap/btnPlay2");
    EXPECT_TRUE(IsPlaying(1));
  });
}
