/*
 * Follows the decoration of restaurants: winning levels brings cards, cards pay for things to be
 * done, things done add to a score that brings gifts, and the last of them opens the next
 * restaurant. HaveWon prepares a saved game in one engine run, and the following run starts from
 * it; OpenMap, EnterScene and DoNext then go the player's way through the screens. Other tests
 * call the rules directly, for players with old saved games and for restaurants that have to be
 * installed first. The last one walks through the data of every restaurant after the first and
 * checks that it can be finished.
 */
#include <gtest/gtest.h>

#include <set>

#include "engine/canvas/ScreenFile.h"
#include "engine/data/Files.h"
#include "game/core/text/I18nExtension.h"
#include "game/data/DataDecorate.h"
#include "game/data/tables/RestDataManager.h"
#include "game/data/tables/TableManager.h"
#include "game/events/leaderboard/chef_race/UIChefRace.h"
#include "game/goals/GoalRoads.h"
#include "game/map/MapController.h"
#include "game/progression/decoration/DecorateBtnMap.h"
#include "game/progression/decoration/DecorateController.h"
#include "game/progression/decoration/DecorateDataManager.h"
#include "game/progression/decoration/DecorateManager.h"
#include "game/progression/decoration/ResourceFile.h"
#include "game/progression/decoration/UITaskDecorate.h"
#include "game/ui/popups/Popups.h"
#include "tests/game/level_screens/InLevel.h"
#include "tests/game/map/Greeted.h"
#include "tools/robot/hands/LevelRun.h"

using namespace Decorate;
using GamePlay::GamePlayManager;

namespace {

// The default is the second restaurant, the one that is decorated with the cards from the first.
DataDecorate& Saved(int restaurant = 2) { return DataManager::Get().GetDataDeco(restaurant); }

// Writes the saved game in an engine run of its own. It has to come before play.Run, which reads
// these values when it starts.
void HaveWon(Play& play, int levels, int cards) {
  play.RunEngine([=] {
    DataManager::Get().GetDataMap(1).SetLevel(levels);
    HaveBeenGreeted();
    DataManager::Get().GetDataMap(1).SetInt("sh_deco_last", 1);
    CurrencyManager::SetCardDeco(cards);
  });
}

// Popups and lessons that open by themselves would catch the taps meant for the map, so they are
// cleared away once the map is there.
void OpenMap() {
  Driver::Until("UIMap/btnPlay2", 30);
  MapController::Instance()->ClearAllAutoPopup();
  Lessons::Skip();
  Driver::Wait(2.5);
}

void EnterScene() {
  Driver::Tap("UIMap/btnDeco");
  Driver::Until("UIDecorate/btnMenu", 10);
  Driver::Wait(2);
}

// At least two rounds, because a box may take a moment to appear, and at most 20, so that a box
// that never closes fails the test instead of hanging it.
void ClaimGifts() {
  for (int i = 0; i < 20 && (i < 2 || Driver::IsShown("UIBoxAuto") || Driver::IsShown("UIGiftBox")); ++i) {
    Driver::Wait(1);
    if (Driver::IsShown("UIGiftBox/txtTap")) Driver::Press({0, -300});  // the uppermost of several
  }
}

// The first thing in the list, until the list is back.
void DoNext() {
  Driver::Tap("UITaskDecorate/btnDo");
  Driver::Wait(5.5);
  ClaimGifts();
}

}  // namespace

TEST(Decorate, TheLastLevelLeadsThroughTheDecorationIntoTheNextRestaurant) {
  InLevelOf(1, 40, [](GamePlayManager& level) {
    int cards = CurrencyManager::GetCardDeco();
    // A reference that turns false once the node is destroyed, which the last check relies on.
    Ref<Node> kitchen = level.objGamePlay;
    // The card belongs to the player at once. Only the label waits for the flight.
    level.HandleGameWin();
    EXPECT_EQ(CurrencyManager::GetCardDeco(), cards + 1);
    Driver::Wait(0.05);
    EXPECT_EQ(Driver::TextOf("txtCardDeco"), std::to_string(cards)) << "the new one has yet to fly there";
    Driver::Wait(6);
    Driver::Tap("UIGameWin/btnGreat");
    Driver::Until("UIMap/btnDeco", 20);
    Driver::Until("UIFocusHelper/area1", 10);
    Lessons::Follow();
    Driver::Until("UIDecorate/btnMenu", 10);
    Driver::Wait(2);
    Driver::Tap("UIDecorate/btnMenu");
    Driver::Wait(1);
    // Ten things make up this decoration, each worth one point. The next restaurant must stay
    // locked until the tenth is done.
    for (int i = 1; i <= 10; ++i) {
      EXPECT_FALSE(RestDataManager::IsUnLock(2));
      DoNext();
      EXPECT_EQ(Saved().Score(), i);
    }
    EXPECT_TRUE(RestDataManager::IsUnLock(2));
    EXPECT_EQ(CurrencyManager::GetCardDeco(), 0) << "the levels bring just what it costs";
    Driver::Tap("UICompletedHotel/btnLetGo");
    Driver::Until("UINavi/btnClose", 15);
    Driver::Tap("navi_item(1)/btnChoose");
    Driver::Wait(3);
    EXPECT_EQ(GamePlayManager::currentRes, 2);
    // The restaurant to be decorated is now the one after the restaurant that is played.
    EXPECT_EQ(DecorateManager::currentId, 3);
    EXPECT_FALSE(kitchen) << "the next level would be cooked in the old one";
  });
}

TEST(Decorate, WhatIsDoneStaysDoneAndIsPaidOnce) {
  Play play;
  HaveWon(play, 3, 3);
  play.Run([] {
    OpenMap();
    EnterScene();
    Driver::Tap("UIDecorate/btnMenu");
    Driver::Wait(1);
    Driver::Tap("UITaskDecorate/btnDo");
    App::onBackButton();  // the list is not left before it has shown what was paid
    Driver::Wait(0.3);
    EXPECT_TRUE(Driver::IsShown("UITaskDecorate"));
    // Killed right after the tap, while the work is still being shown. The next run must find it
    // paid for and done.
    Play::Kill();
  });
  play.Run([] {
    OpenMap();
    // The first thing cost one of the three cards, although the game ended before it was finished
    // on the screen.
    EXPECT_EQ(CurrencyManager::GetCardDeco(), 2);
    EnterScene();
    EXPECT_EQ(Driver::Find("picture/rubbish")->Scale(), (Vec3{0, 0, 0})) << "cleared away";
    Driver::Tap("UIDecorate/btnMenu");
    Driver::Wait(1);
    int coins = CurrencyManager::GetCoin(1);
    Driver::Tap("UITaskDecorate/btnDo");
    // The list comes back, and with it the first gift; it is the player's before it can be seen.
    while (Saved().ClaimIndex() == 0) App::Step(Driver::kFrame);
    EXPECT_EQ(CurrencyManager::GetCoin(1), coins + 100);
    ClaimGifts();
    // Opening the boxes only shows the gift; it must not pay the 100 coins a second time.
    EXPECT_EQ(CurrencyManager::GetCoin(1), coins + 100);
    // The second thing took the remaining two cards.
    EXPECT_EQ(CurrencyManager::GetCardDeco(), 0);
    EXPECT_FALSE(Driver::IsShown("UIDecorate/iconNoti")) << "nothing can be done";
    Driver::Tap("UITaskDecorate/btnDoDisable");
    Driver::Wait(1);
    Driver::Tap("UIMsgBox/btnYes");
    Driver::Wait(6);
    EXPECT_EQ(Scenes::Active(), "GamePlay") << "more cards are won there";
  });
}

TEST(Decorate, TheRaceAndAGoalLeadFromHereIntoTheNextLevel) {
  Play play;
  HaveWon(play, 10, 0);
  play.Run([] {
    OpenMap();
    EnterScene();
    Popups::Open<EventChefRace::UIChefRace>();
    Driver::Wait(1);
    EventChefRace::UIChefRace::Instance()->btnPlay->Press();
    Driver::Wait(1);
    EXPECT_TRUE(Driver::IsShown("UILevelGoal/btnPlay"));
    EXPECT_FALSE(Driver::IsShown("UIChefRace"));
    // Closes the goal popup that the race opened, so that the next check sees the one opened by
    // the goal.
    PopupManager::Instance().CloseAllPopups();
    GoalRoads::Play(2);
    Driver::Wait(1);
    EXPECT_TRUE(Driver::IsShown("UILevelGoal/btnPlay"));
  });
}

TEST(Decorate, GiftsThatAreDueTogetherAllComeAndOnce) {
  Play play;
  HaveWon(play, 40, 0);
  play.Run([] {
    OpenMap();
    // Marks everything as done without handing out a gift, so that the gifts of all stages are due
    // at once.
    DecorateDataManager::Instance().SetFullDecorateRest();
    Driver::Wait(1.5);
    EXPECT_TRUE(Driver::IsShown("btnDeco/redDot")) << "the game was left before they were taken";
    EnterScene();
    EXPECT_TRUE(Driver::IsShown("UIDecorate/iconNoti"));
    int gems = CurrencyManager::GetGem();
    Driver::Tap("UIDecorate/btnMenu");
    // One call per stage, since the next box may only come after the one before is gone.
    for (int stage = 0; stage < 3; ++stage) ClaimGifts();
    EXPECT_EQ(CurrencyManager::GetGem(), gems + 30);
    EXPECT_TRUE(RestDataManager::IsUnLock(2));
    Driver::Wait(1);
    Driver::Tap("UICompletedHotel/btnClose");
    Driver::Wait(1);
    // The list is opened a second time to see that the gifts, 30 gems in all, are not given again.
    Driver::Tap("UIDecorate/btnMenu");
    Driver::Wait(3);
    EXPECT_TRUE(Driver::IsShown("giftFinal/bigTick"));
    EXPECT_EQ(CurrencyManager::GetGem(), gems + 30);
    Driver::Tap("UITaskDecorate/btnClose");
    Driver::Wait(1);
    // The offer to go on was closed above, so leaving the scene has to lead to the new restaurant
    // instead.
    Driver::Tap("UIDecorate/btnBack");
    Driver::Until("UINavi/btnClose", 15);  // the way to the new restaurant
  });
}

TEST(Decorate, TheGiftThatOpensARegionPaysItsCoins) {
  Play play;
  play.RunEngine([] {
    // The restaurant has to be installed before ParseData, which reports through canPlay whether
    // its data could be used.
    LevelRun::Install(4);
    TableManager::Instance().Init();
    DecorateManager::currentId = 4;
    auto& rules = DecorateDataManager::Instance();
    bool canPlay = false;
    rules.ParseData(canPlay);
    ASSERT_TRUE(canPlay);
    rules.SetFullDecorateRest();
    int old = CurrencyManager::GetCoin(1), gift = 0;
    for (int stage = 1; stage <= rules.GetNumStageReward(); ++stage) {
      auto gifts = rules.GetRewardDataByStage(stage);
      for (int i = 0; i < static_cast<int>(gifts.size()); ++i) {
        // Read again before each gift until the decoration is finished. Coins from earlier gifts
        // go to the first region and would otherwise upset the comparison at the end.
        if (!rules.IsFinished()) old = CurrencyManager::GetCoin(1);
        EXPECT_TRUE(rules.TakeGift(gifts[static_cast<size_t>(i)], i));
      }
      // Ends up as the amount of the very last gift, the one that opens the region and must be
      // paid into that region's coins.
      gift = gifts.back().rewards.front().number;
    }
    EXPECT_TRUE(RestDataManager::IsUnLock(4));
    EXPECT_EQ(CurrencyManager::GetCoin(2), gift);
    EXPECT_EQ(CurrencyManager::GetCoin(1), old);
  });
}

// Restaurants used to open by themselves, and there were no cards.
TEST(Decorate, PlayersOfOldLoseNothingAndAreNeverStuck) {
  struct Case {
    const char* what;
    int levels;
    bool isOpen;
    int cards;
  };
  // Each level won before brings one card, up to the 40 levels of the first restaurant: 25 give
  // 25, and 70 still give 40. Whoever has the second restaurant open already needs none.
  for (const Case& one : {Case{"in the middle", 25, false, 25}, Case{"before the gate", 40, false, 40},
                          Case{"far beyond", 70, false, 40}, Case{"through the gate", 40, true, 0}}) {
    SCOPED_TRACE(one.what);
    Play play;
    HaveWon(play, one.levels, 0);
    play.RunEngine([&] { DataManager::Get().SetUnLock(2, one.isOpen); });
    // The second start must not hand out the cards again: 25 stay 25 and do not become 50.
    for (int i = 0; i < 2; ++i)
      play.Run([&] {
        Driver::Until("UIMap/btnPlay2", 30);
        // Set to another restaurant so that choosing the first one is a real change.
        GamePlayManager::currentRes = 2;  // elsewhere
        MapController::Instance()->OnChooseRestaurant(1, 1);
        Driver::Wait(1);
        EXPECT_EQ(CurrencyManager::GetCardDeco(), one.cards);
        EXPECT_EQ(RestDataManager::IsUnLock(2), one.isOpen);
        // The button is there only as long as there is something left to open.
        EXPECT_EQ(DecorateBtnMap::Instance()->node().activeSelf(), !one.isOpen);
      });
  }
}

TEST(Decorate, AReplayedLevelBringsWhatASmallDecorationLacks) {
  struct Case {
    int price, cards, cardsAfter;  // of the thing that is left, beside one that was done for 30
  };
  // Cards are filled up to the price, never taken away: 10 become 50 for a price of 50, while 25
  // stay 25 for a price of 20. A price of 51 is no longer small, and 10 stay 10.
  for (const Case& one : {Case{50, 10, 50}, Case{51, 10, 10}, Case{20, 25, 25}}) {
    SCOPED_TRACE(one.price);
    Play play;
    play.Run([&] {
      auto& rules = DecorateDataManager::Instance();
      rules.decorateConfig = DecorateConfig{{StageRewardItem()}, {ItemInfor{1, 30}, ItemInfor{2, one.price}}};
      rules.restReadConfig = DecorateManager::currentId = 2;
      Saved().SaveModel({1, 1});
      CurrencyManager::SetCardDeco(one.cards);
      rules.AddMissingDecoCards();
      EXPECT_EQ(CurrencyManager::GetCardDeco(), one.cardsAfter);
      // Starts as true so that the check shows AddCardWin writing false, and not just leaving it
      // alone.
      bool isAdded = true;
      GamePlayManager::currentLevel = 41;
      DecorateManager::AddCardWin(isAdded);
      EXPECT_FALSE(isAdded);
    });
  }
}

TEST(Decorate, TheDownloadedRestaurantIsDecoratedFromItsPackage) {
  Play play;
  play.RunEngine([] {
    LevelRun::Install(3);
    DataManager::Get().SetUnLock(2, 1);
    DataManager::Get().GetDataMap(1).SetLevel(40);
    HaveBeenGreeted();
    DataManager::Get().GetDataMap(2).SetLevel(20);
    DataManager::Get().GetDataMap(2).SetRewardUnlock(1);
  });
  play.Run([] {
    OpenMap();
    // No cards were set here: the 20 come from the 20 levels won in the second restaurant. The 40
    // of the first add none, as what they pay for is already open.
    EXPECT_EQ(Driver::TextOf("btnDeco/txtCardDeco"), "20");
    EnterScene();
    // The picture and the sprite both have to come from the installed package.
    EXPECT_TRUE(Driver::IsShown("picture/oven"));
    EXPECT_TRUE(ResourceManager::Instance()->GetSpriteAtlas("wall_new"));
    Driver::Tap("UIDecorate/btnBack");
    Driver::Until("UIMap/btnPlay2", 20);
  });
}

// Of every restaurant that follows another: the levels before bring the cards, and all that can be done is
// seen.
TEST(Decorate, EveryDecorationCanBeFinished) {
  Play play;
  play.Run([] {
    // Held by reference, so the loop below sees the rows as soon as they are filled in.
    const auto& rows = RestDataManager::GetListMapData();
    while (rows.empty()) App::Step(Driver::kFrame);
    // Starts at 1 because each restaurant is measured against the one before it, and the first has
    // none.
    for (size_t i = 1; i < rows.size(); ++i) {
      int restaurant = rows[i].rest_id;
      SCOPED_TRACE(restaurant);
      if (!DecorateManager::IsOnDevice(restaurant)) LevelRun::Install(restaurant);
      auto config = DecorateDataManager::Instance().ParseDataById(restaurant);
      // A failed ASSERT ends the walk through all restaurants, whereas the EXPECTs below let it go
      // on.
      ASSERT_TRUE(config);

      DecorateManager::currentId = restaurant;
      DecorateDataManager::Instance().decorateConfig = config;
      DecorateDataManager::Instance().restReadConfig = restaurant;
      // Builds just enough of a scene by hand to load the picture. The controller needs its
      // resources before LoadFileBundle is called.
      Node* scene = Node::Create("scene", &World::SceneRoot());
      auto* resources = scene->AddComponent<ResourceManager>();
      auto* controller = scene->AddComponent<DecorateController>();
      controller->resources = resources;
      auto picture = controller->LoadFileBundle();
      ASSERT_TRUE(picture);
      // Multisets, so that an id used twice in the picture or in the list is noticed too.
      std::multiset<int> seen, wanted;
      for (const ResourceFile* thing : picture->GetInChildren<ResourceFile>(true)) seen.insert(thing->id);

      int price = 0, stage = 1;
      for (const ItemInfor& item : config->task_data) {
        wanted.insert(item.item_id);
        price += item.star_require;
        // Stages begin at 1 or 2 and then stay or rise by one. A jump from 1 to 3 would leave
        // stage 2 empty.
        EXPECT_TRUE(item.stage == stage || item.stage == stage + 1) << "a stage without anything to do";
        stage = item.stage;
        std::vector<std::string> pictures{item.img_preview};
        // A thing that is replaced shows an old and a new picture besides its preview, so all
        // three must exist.
        if (item.deco_type == DecorateType::Replace)
          pictures.insert(pictures.end(), {item.img_lock, item.img_unlock});
        for (const std::string& name : pictures) EXPECT_TRUE(resources->GetSpriteAtlas(name)) << name;
        std::string term = "Decorate/task_" + std::to_string(restaurant) + "_" + std::to_string(item.item_id);
        // A term without a translation comes back unchanged, so equality means that the text is
        // missing.
        EXPECT_NE(I18nExtension::GetTextI18n(term), term);
      }
      EXPECT_EQ(seen, wanted);
      // One card per level: the levels of the restaurant before must cover the price of everything
      // together.
      EXPECT_LE(price, rows[i - 1].total_level);
      int score = 0;
      for (const StageRewardItem& gift : config->reward_config) {
        // Each gift needs a higher score than the one before. The last must not need more than
        // there are things to do, since each adds one point.
        EXPECT_GT(gift.score_require, score);
        score = gift.score_require;
      }
      EXPECT_LE(score, static_cast<int>(config->task_data.size()));
      bool opensRegion = rows[i].region_id != rows[i - 1].region_id;
      for (const GameRewardItem& reward : config->reward_config.back().rewards) {
        // Coins matter only where the region changes; they must name the new region, not the one
        // just left.
        if (!opensRegion || reward.type != RewardType::Coin) continue;
        EXPECT_EQ(reward.region_id, rows[i].region_id) << "shown before it opens the region";
      }
      World::Destroy(scene);
      App::Step(Driver::kFrame);
    }
  });
}
