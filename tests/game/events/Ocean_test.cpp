/*
 * Plays the ocean event through its missions, board, exchange and shop, and through the end of a
 * run. Missions pay shells, shells open tiles, tiles hold pearls and prizes, and enough pearls
 * complete a stage; what is left at the end turns into gems. Many tests kill the game or end the
 * run at an awkward moment and then look at the saved data after a new start. The last one presses
 * buttons at random and compares the balances with what the saved records say they should be.
 */
#include <algorithm>
#include <map>

#include "engine/canvas/Button.h"
#include "engine/data/Random.h"
#include "engine/device/Device.h"
#include "engine/time/Time.h"
#include "game/core/EventManager.h"
#include "game/data/CurrencyManager.h"
#include "game/data/DataUtils.h"
#include "game/data/SavedText.h"
#include "game/events/stages/ocean/ExchangeManager.h"
#include "game/events/stages/ocean/GameBoardController.h"
#include "game/events/stages/ocean/GameBoardManager.h"
#include "game/events/stages/ocean/MissionManager.h"
#include "game/events/stages/ocean/OceanAPIManager.h"
#include "game/events/stages/ocean/OceanController.h"
#include "game/events/stages/ocean/OceanManager.h"
#include "game/gameplay/LevelDataCount.h"
#include "game/start/GameSceneManager.h"
#include "tests/game/events/InOcean.h"

using namespace EventOcean;
using ExchangeTab::ExchangeManager;
using GameTab::GameBoardController;
using GameTab::GameBoardManager;
using MissionTab::MissionManager;

static DataOcean& Saved() { return DataManager::Get().ocean; }

static void OpenReef(const std::string& tab) {
  Driver::Tap("UIMap/btnOcean");
  Driver::Wait(1);
  // The screen may open on this tab already; only otherwise is the tab tapped.
  if (!Driver::IsShown("UIAmazingOcean/" + tab + "Tab")) Driver::Tap("UIAmazingOcean/" + tab);
  Driver::Wait(0.5);
}
static void TapTile(int place) {
  // The place is a position on the grid counted from 0, not the number of a tile. Places returns
  // such positions.
  GameBoardController::Instance()->gameBoard->tileGrid->node().Child(place)->GetComponent<Button>()->Press();
}
// Where the first stage's pearls lie; without them, where something else does.
static std::vector<int> Places(bool arePearls = true) {
  // The order names tiles from 1, hence the - 1 when looking one up. With the order 3, 1, 2 and a
  // pearl in tile 3 alone, the pearl lies at place 0, and the other tiles at 1 and 2.
  const auto& tiles = GameBoardManager::gameStages[0].tileReward;
  std::vector<int> places, order = GameBoardManager::GetOrder(0);
  for (size_t i = 0; i < order.size(); ++i)
    if ((tiles[static_cast<size_t>(order[i] - 1)].reward[0].type == RewardType::PEARL) == arePearls)
      places.push_back(static_cast<int>(i));
  return places;
}

TEST(Ocean, WhatGoesBeyondAGoalCountsForTheNext) {
  Reef reef;
  reef.Run([] {
    auto& missions = MissionManager::missions;
    std::erase_if(missions, [](auto& mission) {
      return mission.countType != MissionTab::MissionCountType::SERVE_GUEST;
    });
    missions[0].goals = {5, 10, 20};
    Saved().SetFirstTimeShow(0);
    MissionManager::CountGuestServed(50);
    EXPECT_EQ(Saved().GetMissionDataById(missions[0].id).sc, 0) << "the player has not met the event";
    Saved().SetFirstTimeShow(1);
    // 12 guests pass the first goal of 5, so after the claim 7 of 10 are shown. The burnt dish
    // does not keep the guests from counting.
    MissionManager::OnGameWinEvent({.no_burn = 1, .cusServed = 12});
    MapButton::RefreshAll();
    EXPECT_TRUE(Driver::IsShown("btnOcean/redDot"));
    int shells = Saved().Seashell();
    OpenReef("mission");
    Driver::Tap("mission_item(0)/btnClaim");
    EXPECT_EQ(Saved().Seashell(), shells + missions[0].rewards[0][0].number);
    EXPECT_EQ(Driver::TextOf("mission_item(0)/txtScore"), "7/10");
    EXPECT_TRUE(Driver::IsShown("mission_item(0)/btnGo"));
    EXPECT_FALSE(MissionManager::Claim(missions[0]));
    // 7 + 23 are 30, just enough for the goals of 10 and 20, so two claims in a row must work and
    // finish the mission.
    MissionManager::CountGuestServed(3 + 20);
    Driver::Tap("mission_item(0)/btnClaim");
    Driver::Tap("mission_item(0)/btnClaim");
    EXPECT_EQ(Driver::TextOf("mission_item(0)/txtScore"), "20/20");
    EXPECT_TRUE(Driver::IsShown("mission_item(0)/imgDoneMark"));
  });
}

TEST(Ocean, AFlawlessWinHasNothingBurntThrownAwayOrLeft) {
  Reef reef;
  reef.Run([] {
    auto flawless =
        std::ranges::find(MissionManager::missions, MissionTab::MissionCountType::WIN_SPECIFIC_CONDITIONS,
                          &MissionTab::MissionItemConfig::countType);
    ASSERT_NE(flawless, MissionManager::missions.end());
    Saved().SetFirstTimeShow(1);
    // These fields count mishaps in spite of their names: 1 in no_burn means that something was
    // burnt. Only the first win, with none of them, may count.
    for (const GamePlay::LevelDataCount& win :
         {GamePlay::LevelDataCount{}, {.no_burn = 1}, {.no_trash = 1}, {.no_cus_leave = 1}})
      MissionManager::OnGameWinEvent(win);
    EXPECT_EQ(Saved().GetMissionDataById(flawless->id).sc, 1);
  });
}

// Killed so many frames after the tap on the last pearl, which is seen after two seconds.
TEST(Ocean, TheLastPearlPaysOnceAndOpensTheNextStage) {
  for (int frames : {1, 60, 200}) {
    SCOPED_TRACE(frames);
    Reef reef;
    reef.Run([&] {
      Saved().SetSeashell(1000);
      std::vector<int> pearls = Places(), order = GameBoardManager::GetOrder(0);
      GameRewardItem prize;
      // All pearls but the last are turned without the screen, so that only the final tap goes
      // through the animation that the kill cuts short.
      for (size_t i = 0; i + 1 < pearls.size(); ++i)
        EXPECT_TRUE(GameBoardManager::Flip(0, order[static_cast<size_t>(pearls[i])], prize));
      OpenReef("game");
      EXPECT_EQ(Saved().LastUnlockedStageIndex(), 0);
      TapTile(pearls.back());
      for (int i = 0; i < frames; ++i) App::Step(Driver::kFrame);
      Play::Kill();
    });
    reef.Run([&] {
      OpenReef("game");
      EXPECT_EQ(Saved().GetClaimStageStatusByIndex(0), 1);
      EXPECT_EQ(Saved().LastUnlockedStageIndex(), 1);
      // The exact reward shows that it was paid once, whether before the kill or after the new
      // start.
      EXPECT_EQ(CurrencyManager::GetGem(), GameBoardManager::gameStages[0].pearlReward[0].number);
      // Only pearls were turned, so the list holds those six and nothing that the kill left half
      // done.
      EXPECT_EQ(ReadNumbers(Saved().GetShownTileList(0)).size(), 6u);
      EXPECT_FALSE(GameBoardManager::CompleteStage(0));
    });
  }
}

TEST(Ocean, TheBoardOpensWhereTilesAreLeft) {
  Reef reef;
  reef.Run([] {
    Saved().SetFullOcean();
    EXPECT_EQ(GameBoardManager::GetStageToPlay(), 1) << "nothing is left at all";
    Saved().SetString("st1", "[1,2,3]");
    // Only the first stage has tiles left now; once the second has some as well, it is preferred.
    EXPECT_EQ(GameBoardManager::GetStageToPlay(), 0);
    Saved().SetString("st2", "[1,2,3]");
    EXPECT_EQ(GameBoardManager::GetStageToPlay(), 1);
  });
}

TEST(Ocean, TilesKeepTheirPlacesAndCostTheirPrice) {
  Reef reef;
  reef.Run([] {
    int price = GameBoardManager::gameStages[0].seashellRequired;
    // One short of two tiles: with a price of 5 this would be 9 shells, and the first tile leaves
    // 4. The second tap on the same place must cost nothing.
    Saved().SetSeashell(2 * price - 1);
    OpenReef("game");
    TapTile(Places(false)[0]);
    TapTile(Places(false)[0]);
    EXPECT_EQ(Saved().Seashell(), price - 1) << "open tiles ignore a tap";
    Driver::Wait(2.1);
    // Now the shells do not suffice: the tap opens a message instead of a tile, and its button
    // leads to the missions, where shells are earned.
    TapTile(Places(false)[1]);
    Driver::Wait(0.5);
    EXPECT_EQ(Saved().Seashell(), price - 1);
    EXPECT_EQ(ReadNumbers(Saved().GetShownTileList(0)).size(), 1u);
    Driver::Tap("UIMsgBox/btnYes");
    Driver::Wait(0.5);
    EXPECT_TRUE(Driver::IsShown("UIAmazingOcean/missionTab"));
    DataUtils::SetString("order", Saved().GetRandomTileListByIndex(0));
    API::APIManager::ClearAllData();  // somebody logs in, and the server has not answered yet
    EXPECT_FALSE(OceanManager::CanAutoShowConvertPopup());
  });
  reef.Run([] { EXPECT_EQ(Saved().GetRandomTileListByIndex(0), DataUtils::GetString("order")); });
}

// The run is over, but still shown.
TEST(Ocean, WhatIsLeftBecomesGemsOnce) {
  struct Case {
    int shells, gems;
    bool hasLastChance;
  };
  // Ten shells make a gem, so 23 bring 2, but a small rest such as 4 still brings 1. With no
  // shells there is neither a gem nor a last chance to play.
  for (const Case& one : {Case{23, 2, true}, Case{4, 1, true}, Case{0, 0, false}}) {
    SCOPED_TRACE(one.shells);
    Reef reef;
    reef.Run([&] {
      Saved().SetFullOcean();
      Saved().SetSeashell(one.shells);
    });
    reef.Hold(R"("end")");
    reef.phone.Run([&] {
      Device::Steer("advert", "none");
      ASSERT_TRUE(WaitFor([] { return API::APIManager::HasGetEventData() && MapController::Instance(); }));
      // What the map would open by itself is cleared away, so that the test can call the offers in
      // its own order.
      MapController::Instance()->ClearAllAutoPopup();
      PopupManager::Instance().CloseAllPopups();
      int gems = CurrencyManager::GetGem();
      auto convert = OceanManager::CanAutoShowConvertPopup(),
           last = OceanManager::CanAutoShowEventOnLastTime();
      EXPECT_EQ(static_cast<bool>(convert), one.gems > 0);
      EXPECT_EQ(static_cast<bool>(last), one.hasLastChance);
      last();
      Driver::Wait(1);
      EXPECT_EQ(Driver::IsShown("UIAmazingOcean/uiShowLastTime"), one.hasLastChance);
      PopupManager::Instance().CloseAllPopups();
      // Only this call pays; the gems were counted before it, so the difference must be exactly
      // what this case expects.
      convert();
      EXPECT_EQ(CurrencyManager::GetGem(), gems + one.gems);
      EXPECT_TRUE(OceanManager::HasResetEventData());
      PopupManager::Instance().CloseAllPopups();
      // Hearing of the settled run once more must not bring back any offer, or the rest would be
      // paid again.
      API::APIManager::GetEventData();  // the same run again
      Driver::Wait(2);
      EXPECT_FALSE(OceanManager::CanAutoShowConvertPopup());
      EXPECT_FALSE(OceanManager::CanAutoShowEventOnLastTime());
      EXPECT_FALSE(OceanManager::CanAutoShowEventOnFirstTime());
      // These shells arrive after the settlement, so the next run must keep them instead of
      // starting from 0.
      Saved().SetSeashell(60);  // of a pack that comes late
    });
    reef.Hold("{}");
    reef.phone.Run([&] {
      ASSERT_TRUE(WaitFor([] { return !OceanManager::HasResetEventData(); })) << "the next run begins";
      EXPECT_EQ(Saved().Seashell(), 60);
      EXPECT_EQ(Saved().FishCard(), 0);
    });
  }
}

TEST(Ocean, ARunThatBeginsWhileTheOldOneWaitsToBePaidStays) {
  Reef reef;
  reef.Run([] {
    Saved().SetFullOcean();
    Saved().SetSeashell(23);
  });
  reef.Hold(R"("end")");
  reef.phone.Run([&] {
    ASSERT_TRUE(WaitFor([] { return API::APIManager::HasGetEventData() && MapController::Instance(); }));
    MapController::Instance()->ClearAllAutoPopup();
    PopupManager::Instance().CloseAllPopups();
    auto convert = OceanManager::CanAutoShowConvertPopup(), last = OceanManager::CanAutoShowEventOnLastTime();
    // Both offers must exist before the new run begins; otherwise calling them below would prove
    // nothing.
    ASSERT_TRUE(convert && last);
    reef.Hold("{}");
    API::APIManager::GetEventData();
    ASSERT_TRUE(WaitFor([] { return API::APIManager::GetEventTimeLeft() > 0; }));
    // The offers were made for the old run. Called now, they must neither open the screen nor wipe
    // what belongs to the new one.
    last();
    convert();
    EXPECT_FALSE(OceanController::Instance()) << "it would say that the event is over";
    EXPECT_FALSE(OceanManager::HasResetEventData());
  });
}

TEST(Ocean, AGameThatStaysOpenMeetsTheNextRun) {
  Reef reef;
  // 0.01 hours are 36 seconds, so the wait of 40 below outlasts the run.
  reef.Hold(R"({"hours": 0.01})");
  reef.Run([&] {
    int first = Saved().GetInt("event_id");
    auto goToMap = [] {
      GameSceneManager::Instance().LoadScene(SCENE_NAME::MAP);
      Driver::Wait(5);
    };
    Driver::Wait(40);
    reef.Hold("{}");
    // The first arrival settles the old run, although the next one is already on; only the second
    // arrival takes that one up.
    goToMap();
    EXPECT_TRUE(OceanManager::HasResetEventData()) << "what was left is settled first";
    goToMap();
    EXPECT_GT(API::APIManager::GetEventTimeLeft(), 0);
    EXPECT_NE(Saved().GetInt("event_id"), first);
  });
}

TEST(Ocean, AnOfferIsGoneOnceItWasTakenOftenEnough) {
  Reef reef;
  reef.Run([] {
    auto item = ExchangeManager::exchangeItems[0];
    int cakes = CurrencyManager::GetBoosterQuantity(BoostType::Cupcake);
    // One card more than all exchanges cost, so the 1 left at the end shows that each was charged
    // once.
    Saved().SetFishCard(item.chance * item.requiredFishCard + 1);
    OpenReef("exchange");
    for (int left = item.chance; left > 0; --left) {
      EXPECT_EQ(Driver::TextOf("exchange_item(0)/txtNumChance"),
                std::to_string(left) + "/" + std::to_string(item.chance));
      Driver::Tap("exchange_item(0)/btnExchange");
      Driver::Wait(0.6);
      EXPECT_THROW(Driver::Tap("UIAmazingOcean/btnClose"), DriverError) << "it lies below what was won";
      Driver::Tap("btnCloseConvertAnim");
      Driver::Wait(0.5);
      if (Node* next = Driver::Find("exchange_item(0)/btnExchange"))  // a tap too many
        next->GetComponent<Button>()->OnPointerClick({});
      Driver::Wait(0.5);
    }
    EXPECT_TRUE(Driver::IsShown("exchange_item(0)/txtRunOutOfChance"));
    EXPECT_EQ(CurrencyManager::GetBoosterQuantity(BoostType::Cupcake), cakes + item.chance);
    EXPECT_EQ(Saved().FishCard(), 1);
    EXPECT_FALSE(ExchangeManager::Exchange(item));
  });
}

TEST(Ocean, ShellsAreNotSoldWhenEachIsOpen) {
  Reef reef;
  reef.Run([] {
    OpenReef("shop");
    EXPECT_FALSE(Driver::IsShown("iap_item/btnBuyDis"));
    // The shop is left and entered again, so that it is drawn with every shell open.
    Driver::Tap("UIAmazingOcean/board");
    Saved().SetFullOcean();
    Driver::Tap("UIAmazingOcean/shop");
    EXPECT_TRUE(Driver::IsShown("iap_item(0)/btnBuy")) << "that brings gems, too";
    Driver::Tap("iap_item(2)/btnBuyDis");
    Driver::Wait(0.5);
    EXPECT_EQ(Driver::TextOf("UITips"), "You've opened every shell!");
  });
}

TEST(Ocean, ItsShopHasNoNewsAfterTheEnd) {
  Reef reef;
  reef.Run([] {
    Driver::Tap("UIMap/btnOcean");
    Driver::Wait(1);
    EXPECT_TRUE(Driver::IsShown("UIAmazingOcean/imgShopNoti"));
    constexpr int64_t kTwoDays = 172'800'000;
    // Both clocks move by the same two days, so they still agree with each other while the event
    // runs out under the open screen.
    Time::SetWallClocks(Time::TrustedMillis() + kTwoDays, Time::DeviceMillis() + kTwoDays);
    Driver::Wait(2);
    EXPECT_FALSE(Driver::IsShown("UIAmazingOcean/imgShopNoti"));
  });
}

// The store answers when nobody waits any more.
TEST(Ocean, WhatWasPaidForComesAfterThePopupHasClosed) {
  Reef reef;
  reef.Run([] {
    Device::Steer("store", "defer");
    OpenReef("shop");
    Driver::Tap("iap_item(0)/btnBuy");
    Driver::Wait(0.5);
    // The purchase is still unanswered when the game ends. The next start must deliver it without
    // the shop being opened, and count it once.
    Play::Kill();
  });
  reef.Run([] {
    Device::Steer("store", "agree");
    EXPECT_TRUE(WaitFor([] { return Saved().Seashell() > 0; }));
    EXPECT_EQ(Saved().GetBuyChance(2), 1);
  });
}

TEST(Ocean, ABoardThatCannotBeWonIsNamed) {
  // A board of two tiles, one with a pearl and one with a gem. Asking for 2 pearls asks for more
  // than there are, a second tile numbered 3 leaves 2 missing, and a sale of 100 is too much where
  // 99 is allowed. Each bad case breaks one rule only, so exactly one mistake is named.
  auto mistakes = [](int pearls, int secondId, int sale) {
    TableOcean table;
    table.gameStage = {{.stageId = 1,
                        .numTile = 2,
                        .pearlRequired = pearls,
                        .seashellRequired = 5,
                        .tileReward = {{1, {{RewardType::PEARL, 1}}}, {secondId, {{RewardType::Gem, 1}}}}}};
    table.shop = {{.id = 7, .sale = sale}};
    return table.Mistakes().size();
  };
  EXPECT_EQ(mistakes(1, 2, 99), 0u);
  EXPECT_EQ(mistakes(2, 2, 0), 1u);
  EXPECT_EQ(mistakes(1, 3, 0), 1u);
  EXPECT_EQ(mistakes(1, 2, 100), 1u);
}

// --- whatever happens in between, each shell and gem can be accounted for

using Balances = std::map<RewardType, int>;

static void Add(Balances& all, const std::vector<GameRewardItem>& rewards, int times = 1) {
  for (const GameRewardItem& reward : rewards) all[reward.type] += times * reward.number;
}

// What the player must have after all that is noted as done.
static Balances Owed() {
  // Works the balances out from the saved records alone, never from the balances themselves. If a
  // mission step paid 15 shells and one tile was opened for 5 and held 9 cards, 10 shells and 9
  // cards are owed. A prize booked without its record, or the other way round, makes the two sides
  // differ.
  Balances owed;
  for (const auto& mission : MissionManager::missions)
    for (int step = 0; step < Saved().GetMissionDataById(mission.id).cls; ++step)
      Add(owed, mission.rewards[static_cast<size_t>(step)]);
  for (int i = 0; i < 2; ++i) {
    const auto& stage = GameBoardManager::gameStages[static_cast<size_t>(i)];
    for (int tile : ReadNumbers(Saved().GetShownTileList(i))) {
      Add(owed, stage.tileReward[static_cast<size_t>(tile - 1)].reward);
      owed[RewardType::SEASHELL] -= stage.seashellRequired;
    }
    if (Saved().GetClaimStageStatusByIndex(i)) Add(owed, stage.pearlReward);
  }
  for (const auto& item : ExchangeManager::exchangeItems) {
    int times = Saved().GetExchangeChance(item.id);
    Add(owed, item.exchangedItem, times);
    owed[RewardType::FISH_CARD] -= times * item.requiredFishCard;
  }
  return owed;
}

TEST(Ocean, NothingIsLostOrPaidTwiceWhereverTheGameEnds) {
  constexpr int kRuns = 20;
  Play play;
  play.RunEngine([] {
    DataManager::Get().SetLevel(1, 40);
    DataManager::Get().GetDataMap(2).SetUnLock(1);
    DataManager::Get().SetLevel(2, 24);
    Saved().SetFirstTimeShow(1);
  });
  for (int run = 0; run < kRuns; ++run) {
    // Each run gets its own seed, so the runs differ, but a failing one can be repeated.
    play.settings.seed = run + 1;
    play.Run([&] {
      WaitForQuietMap();
      // Compared at the start, once the map is quiet, so each run judges how the one before it was
      // cut off.
      Balances owed = Owed();
      EXPECT_EQ(Saved().Seashell(), owed[RewardType::SEASHELL]) << run;
      EXPECT_EQ(Saved().FishCard(), owed[RewardType::FISH_CARD]) << run;
      EXPECT_EQ(CurrencyManager::GetGem(), owed[RewardType::Gem]) << run;
      // Gives the missions something to claim; without it there would be no shells to open tiles
      // with.
      MissionManager::CountGuestServed(60);
      MissionManager::CountWatchAds();
      PopupManager::Instance().OpenPopup(UIConstants::UIAmazingOcean);
      Driver::Wait(1);
      for (int left = Random::Range(1, 400); left > 0; --left) {
        if (left % 25 == 0) {
          auto buttons = World::FindComponents<Button>();
          // Leaves only buttons of the ocean screen that neither close it, lead away from it nor
          // buy with real money, which the records in Owed do not cover.
          std::erase_if(buttons, [](Button* button) {
            return !button->node().GetInParents<OceanController>() || button->name() == "btnClose" ||
                   button->name() == "btnOutSide" || button->name() == "btnGo" || button->name() == "btnBuy";
          });
          Button* any = buttons[static_cast<size_t>(Random::Range(0, static_cast<int>(buttons.size())))];
          if (any->IsInteractable()) any->Press();
        }
        App::Step(Driver::kFrame);
      }
      // Falls on a random frame, perhaps in the middle of a claim or an animation.
      Play::Kill();
    });
  }
  // If no tile was ever opened, the balances would agree without proving anything.
  play.RunEngine(
      [] { EXPECT_GT(ReadNumbers(Saved().GetShownTileList(0)).size(), 2u) << "nothing was done"; });
}
